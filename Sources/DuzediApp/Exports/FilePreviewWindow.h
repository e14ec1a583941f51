#pragma once

#include <QImage>
#include <QWidget>

class QMovie;

namespace duzedi {

/// One picture or animation, as large as the screen allows. Escape, Space or Return closes it.
class FilePreviewWindow : public QWidget {
    Q_OBJECT

public:
    explicit FilePreviewWindow(QWidget *parent = nullptr);

    /// Shows the window at once and the picture as soon as it is read. False when the file is no picture.
    [[nodiscard]] bool open(const QString &path);

protected:
    void paintEvent(QPaintEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void play(const QString &path);
    void load(const QString &path);
    void showPicture(const QImage &picture);
    void fitTo(QSize pixels);

    QImage m_picture;
    QImage m_scaled; // what the window shows of it, kept between repaints
    QMovie *m_movie = nullptr;
};

}
