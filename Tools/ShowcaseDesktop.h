#pragma once

#include <QWidget>

/// A desktop in use, to take pictures of: a wallpaper, and a page of a small café in a window.
class ShowcaseDesktop {
public:
    explicit ShowcaseDesktop(QSize screen);

private:
    class Wallpaper : public QWidget {
        void paintEvent(QPaintEvent *event) override;
    };
    class Page : public QWidget {
        void paintEvent(QPaintEvent *event) override;
    };

    Wallpaper m_wallpaper;
    Page m_page;
};
