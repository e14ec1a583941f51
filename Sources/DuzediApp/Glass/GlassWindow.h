#pragma once

#include "Glass/GlassFloatingPanel.h"

#include <QPixmap>

namespace duzedi {

/// A window whose content reaches up to its upper edge. It has its own buttons there, and is moved by what is free
/// beside them and resized by its borders.
class GlassWindow : public GlassFloatingPanel {
    Q_OBJECT

public:
    explicit GlassWindow(Qt::WindowFlags flags = {});

    /// The upper part in which the buttons lie and that moves the window.
    static constexpr int titleHeight = 52;

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    bool event(QEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;

private:
    [[nodiscard]] QPixmap background() const;
    [[nodiscard]] Qt::Edges edgesAt(QPoint position) const;
    [[nodiscard]] bool isTitle(QPoint position) const;
    void toggleMaximized();

    QWidget *m_buttons;
    std::optional<QPoint> m_titlePress; // that may become a move
    QPixmap m_background; // painted once for each size and theme
};

}
