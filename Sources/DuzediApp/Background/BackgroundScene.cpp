#include "Background/BackgroundScene.h"

#include "Background/BackgroundFill.h"
#include "Background/BackgroundPicture.h"
#include "Background/BackgroundPreset.h"
#include "Background/FrameChrome.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"
#include "Glass/SoftShadow.h"
#include "Glass/WindowShadow.h"
#include "Imaging/ParallelPainting.h"

#include <QPainter>

#include <algorithm>

namespace duzedi {

namespace {

using Source = BackgroundSource;

bool isFramed(const BackgroundScene &scene)
{
    return scene.composition.frameStyle != BackgroundFrameStyle::none;
}

FrameChrome chrome(const BackgroundScene &scene)
{
    const BackgroundComposition &composition = scene.composition;
    // A window that is to be seen as it is keeps its own corners.
    const bool isBareWindow = scene.windowScale && !isFramed(scene)
        && composition.windowShadowMode == WindowShadowMode::trim && composition.source.as<Source::Transparent>();
    return {.style = composition.frameStyle,
            .frame = UpwardSpace{scene.layout.canvasSize.height}.down(scene.layout.frameRect),
            .content = scene.content(),
            .cornerRadius = isBareWindow ? 0 : composition.cornerRadius};
}

/// Larger on a side where a screenshot was moved to the canvas's edge: it isn't rounded there. One that fills the
/// canvas keeps its corners.
QRectF beyondEdges(const BackgroundScene &scene, const QRectF &rect, double cornerRadius)
{
    if (isFramed(scene))
        return rect;
    const QRectF canvas = scene.canvas();
    const QRectF content = scene.content();
    const bool left = content.left() <= canvas.left();
    const bool top = content.top() <= canvas.top();
    const bool right = content.right() >= canvas.right();
    const bool bottom = content.bottom() >= canvas.bottom();
    const double reach = 2 * cornerRadius;
    return rect.adjusted(left && !right ? -reach : 0, top && !bottom ? -reach : 0, right && !left ? reach : 0,
                         bottom && !top ? reach : 0);
}

void paintSource(QPainter &painter, const BackgroundScene &scene, TransparentCanvas transparent)
{
    const QRectF canvas = scene.canvas();
    const Source &source = scene.composition.source;
    if (const auto *preset = source.as<Source::Preset>())
        renderPresetBackground(painter, canvas, preset->id);
    else if (const auto *color = source.as<StoredColor>())
        renderSolidColorBackground(painter, canvas, toColor(*color));
    else if (!source.as<Source::Transparent>() && scene.picture)
        drawAspectFill(painter, canvas, *scene.picture, scene.composition.imageAdjustment);
    else if (!source.as<Source::Transparent>())
        painter.fillRect(canvas, emptyBackgroundColor);
    else if (transparent == TransparentCanvas::checkered)
        renderTransparentCanvasPreview(painter, canvas);
}

void paintShadows(QPainter &painter, const BackgroundScene &scene, const FrameChrome &chrome)
{
    const BackgroundComposition &composition = scene.composition;
    const QRectF body(chrome.body().topLeft(), QPointF(chrome.body().right(), chrome.frame.bottom()));
    const QRectF shape = beyondEdges(scene, body, chrome.bodyCornerRadius());
    if (composition.showsShadow()) {
        const double strength = std::clamp(composition.shadowStrength / 100, 0.0, 1.0);
        const SoftShadow shadow{
            .color = clearBlack(0.45 * strength + 0.02), .radius = 65 * strength + 5.5, .yOffset = 24 * strength + 6};
        shadow.paintBelow(painter, shape, chrome.bodyCornerRadius());
    }
    if (scene.windowScale && !isFramed(scene) && composition.windowShadowMode == WindowShadowMode::keep)
        windowShadow(*scene.windowScale).paintBelow(painter, shape, chrome.bodyCornerRadius());
}

std::optional<QColor> contentStrokeColor(const BackgroundScene &scene)
{
    const Source &source = scene.composition.source;
    if (isFramed(scene)) // or nobody would see where a white page ends in a white frame
        return chrome(scene).isDark() ? std::nullopt : std::optional(clearBlack(0.1));
    if (!scene.windowScale || source.as<Source::Transparent>())
        return std::nullopt;
    if (source.as<StoredColor>())
        return clearBlack(0.12);
    return clearWhite(source.as<Source::Preset>() ? 0.18 : 0.22);
}

bool isOpaque(const Source &source)
{
    if (const auto *color = source.as<StoredColor>())
        return color->alpha >= 1;
    if (const auto *id = source.as<Source::Preset>()) {
        const auto preset = BackgroundPreset::preset(id->id);
        return !preset || (preset->gradient.start.alpha >= 1 && preset->gradient.end.alpha >= 1);
    }
    return !source.as<Source::Transparent>();
}

}

QRectF BackgroundScene::content() const
{
    return UpwardSpace{layout.canvasSize.height}.down(layout.contentRect);
}

QPainterPath BackgroundScene::contentShape() const
{
    const double radius = chrome(*this).contentCornerRadius();
    const QRectF shape = beyondEdges(*this, content(), radius);
    const QPainterPath rounded = glassRoundedRect(shape, radius);
    if (shape == content())
        return rounded;
    QPainterPath inside;
    inside.addRect(content());
    return rounded & inside;
}

void paintBackdrop(QPainter &painter, const BackgroundScene &scene, TransparentCanvas transparent)
{
    painter.save();
    painter.setClipRect(scene.canvas(), Qt::IntersectClip);
    paintSource(painter, scene, transparent);
    const FrameChrome frame = chrome(scene);
    paintShadows(painter, scene, frame);
    frame.paint(painter);
    painter.restore();
}

void paintContentOutline(QPainter &painter, const BackgroundScene &scene)
{
    const auto color = contentStrokeColor(scene);
    if (!color)
        return;
    const double radius = std::max(chrome(scene).contentCornerRadius() - 0.5, 0.0);
    const QRectF line = beyondEdges(scene, scene.content().adjusted(0.5, 0.5, -0.5, -0.5), radius);
    painter.save();
    painter.setClipRect(scene.canvas(), Qt::IntersectClip);
    painter.strokePath(glassRoundedRect(line, radius), QPen(*color, 1));
    painter.restore();
}

tl::expected<QImage, BackgroundError> composeBackgroundImage(const QImage &content, const BackgroundScene &scene)
{
    // Encoding needs as much again, and more than this is no picture that any program opens.
    constexpr double mostPixels = 400e6;
    constexpr double longestSide = 1e6; // that a PNG can have
    const auto [width, height] = scene.layout.canvasSize;
    if (!(width <= longestSide && height <= longestSide && width * height <= mostPixels))
        return tl::unexpected(BackgroundError::canvasTooLarge);
    QImage result(static_cast<int>(width), static_cast<int>(height),
                  isOpaque(scene.composition.source) ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
    if (result.isNull())
        return tl::unexpected(BackgroundError::canvasTooLarge);
    if (result.hasAlphaChannel())
        result.fill(Qt::transparent);
    paintInParallel(result, [&](QPainter &painter) {
        paintBackdrop(painter, scene, TransparentCanvas::empty);
        painter.save();
        painter.setClipPath(scene.contentShape());
        painter.drawImage(scene.content(), content);
        painter.restore();
        paintContentOutline(painter, scene);
    });
    return result;
}

}
