#include "Editor/Painting/AnnotatedImage.h"

#include "Editor/Canvas/BackgroundPlace.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Painting/AnnotationPainter.h"
#include "Editor/Painting/RedactionPatches.h"

#include <QPainter>

namespace duzedi {

namespace {

PaintStyle fileStyle(const CanvasState &state)
{
    PaintStyle style;
    style.surfaceHeight = state.baseImageSize().height;
    style.enhancesColors = state.enhancesColors;
    style.pictureScale = state.pictureScale;
    style.text = textLimits(state);
    return style;
}

}

tl::expected<QImage, ScreenshotEditorError> renderAnnotatedImage(const CanvasState &state)
{
    const auto format = state.baseImage.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32;
    QImage result = state.baseImage.convertToFormat(format);
    result.setDevicePixelRatio(1);
    QPainter painter;
    if (result.isNull() || !painter.begin(&result))
        return tl::unexpected(ScreenshotEditorError::renderFailed);
    RedactionPatches patches;
    AnnotationPainter annotations(painter, fileStyle(state), state.baseImage, patches);
    for (const AnnotationItem &item : state.annotations)
        annotations.paint(item);
    return result;
}

tl::expected<QImage, ScreenshotEditorError> renderFinishedImage(const CanvasState &state)
{
    auto screenshot = renderAnnotatedImage(state);
    if (!state.background || !screenshot)
        return screenshot;
    return composeBackgroundImage(*screenshot, backgroundScene(state)).map_error([](BackgroundError) {
        return ScreenshotEditorError::backgroundTooLarge;
    });
}

}
