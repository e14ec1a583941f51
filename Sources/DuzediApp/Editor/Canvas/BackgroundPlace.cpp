#include "Editor/Canvas/BackgroundPlace.h"

#include <algorithm>

namespace duzedi {

namespace {

/// As large as it would be without a background, or reduced until it fits.
Rect fitted(const Rect &canvas, const Rect &stage)
{
    if (stage.contains(canvas) || stage.isEmpty())
        return canvas;
    const double scale = std::min({stage.width / canvas.width, stage.height / canvas.height, 1.0});
    return Rect::centeredAt(canvas.center(), {canvas.width * scale, canvas.height * scale}).movedInside(stage);
}

/// With its upper left corner on a device pixel, so that what is shown at its own size stays sharp.
Rect snapped(Rect canvas, const CanvasState &state)
{
    const double top = snapToPixel(state.viewSize.height - canvas.maxY(), state.pixelScale);
    canvas.x = snapToPixel(canvas.x, state.pixelScale);
    canvas.y = state.viewSize.height - top - canvas.height;
    return canvas;
}

void showOnCanvas(CanvasState &state, const BackgroundLayout &layout)
{
    const Rect &canvas = state.background->canvas;
    const double scale = canvas.width / std::max(layout.canvasSize.width, 1.0);
    const Rect &content = layout.contentRect;
    state.showBaseImageIn(
        {canvas.x + content.x * scale, canvas.y + content.y * scale, content.width * scale, content.height * scale});
}

}

BackgroundSubject backgroundSubject(const CanvasState &state)
{
    return {state.baseImageSize(), state.isWindowCapture ? CaptureContext::window : CaptureContext::region};
}

BackgroundScene backgroundScene(const CanvasState &state)
{
    const CanvasBackground &background = *state.background;
    return {.composition = background.composition,
            .layout = BackgroundLayout::make(state.baseImageSize(), background.composition),
            .picture = background.picture,
            .windowScale = state.isWindowCapture ? std::optional(state.pictureScale) : std::nullopt};
}

void placeBackground(CanvasState &state)
{
    CanvasBackground &background = *state.background;
    const auto layout = BackgroundLayout::make(state.baseImageSize(), background.composition);
    const Rect canvas = snapped(fitted(layout.canvasAround(background.pictureHome), background.stage), state);
    // A screenshot that takes another place on the same canvas doesn't move that.
    const bool isSame = canvas.size() == background.canvas.size() && background.stage.contains(background.canvas);
    if (!isSame)
        background.canvas = canvas;
    showOnCanvas(state, layout);
}

void moveOnBackground(CanvasState &state, Point origin)
{
    CanvasBackground &background = *state.background;
    const Size size = state.baseImageSize();
    background.composition.contentOffset = BackgroundLayout::contentOffset(origin, size, background.composition);
    background.savedPresetID.reset();
    showOnCanvas(state, BackgroundLayout::make(size, background.composition));
    background.pictureHome = Rect::centeredAt(state.displayedImageRect.center(), background.pictureHome.size());
}

}
