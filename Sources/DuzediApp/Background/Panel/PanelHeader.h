#pragma once

#include <QWidget>

#include <functional>

namespace duzedi {

/// The panel's title. The panel is dragged by it.
class PanelHeader : public QWidget {
    Q_OBJECT

public:
    static constexpr int height = 42;

    PanelHeader();

    std::function<void()> onClose;
    std::function<void(QPoint)> onDragBy;
    std::function<void()> onDropped;

    /// A line sets the header off from what has been scrolled below it.
    void setScrolled(int distance);

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    QPoint m_pointer; // at the last step of a drag
    int m_scrolled = 0;
};

}
