#pragma once

#include "Editor/Canvas/CanvasState.h"

class QPainter;

namespace duzedi {

/// Shows the screenshot on its background, by the painters that make the file. What it has painted it keeps, so that
/// annotating over it costs nothing.
class BackgroundPreview {
public:
    void paint(QPainter &painter, const CanvasState &state);

private:
    void render(const CanvasState &state);

    struct Shown {
        std::optional<CanvasBackground> background;
        qint64 screenshot = 0;
        Size viewSize;
        double pixelScale = 1;

        bool operator==(const Shown &) const = default;
    };
    Shown m_shown;
    QImage m_image; // of the part in the view, in device pixels
    QPointF m_corner;
};

/// From the pixels of the finished picture to the view's points, which grow downwards.
[[nodiscard]] QTransform backgroundToView(const CanvasState &state);

}
