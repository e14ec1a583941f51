#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Painting/BackgroundPreview.h"
#include "Editor/Painting/PaintStyle.h"
#include "Editor/Painting/RedactionPatches.h"

#include <QRegion>

class QPainter;

namespace duzedi {

/// Paints the editor's canvas: the screen behind, the screenshot, its annotations, and what helps to edit them. It
/// keeps what is costly to make, so a canvas has one for its lifetime.
class CanvasPainter {
public:
    /// `region` is what has to be painted, in points from the upper left of the view, as a paint event tells it.
    void paint(QPainter &painter, const CanvasState &state, const QRegion &region);

private:
    void paintAnnotations(QPainter &painter, const CanvasState &state, const QRegion &region);

    RedactionPatches m_patches;
    BackgroundPreview m_background;
};

/// How annotations look on the canvas.
[[nodiscard]] PaintStyle screenStyle(const CanvasState &state);

}
