#pragma once

#include <QPoint>
#include <QWidget>

#include <optional>

namespace duzedi {

/// The grip in the lower right corner of a note. The upper left corner stays where it is.
class PinnedTextResizeHandleView : public QWidget {
    Q_OBJECT

public:
    explicit PinnedTextResizeHandleView(QWidget *parent);

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    std::optional<QPoint> m_toCorner; // from the pointer to the note's lower right corner
};

}
