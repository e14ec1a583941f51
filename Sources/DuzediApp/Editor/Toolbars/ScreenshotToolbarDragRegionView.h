#pragma once

#include "Geometry/Rect.h"

#include <QWidget>

#include <functional>

namespace duzedi {

/// An invisible handle. It reports where the pointer is in the global space.
class ScreenshotToolbarDragRegionView : public QWidget {
    Q_OBJECT

public:
    explicit ScreenshotToolbarDragRegionView(QWidget *parent);

    std::function<void(Point)> onDragBegan;
    std::function<void(Point)> onDragChanged;
    std::function<void()> onDragEnded;

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
};

}
