#include "Editor/Painting/BackgroundPreview.h"

#include "Editor/Canvas/BackgroundPlace.h"
#include "Geometry/UpwardSpace.h"
#include "Imaging/ParallelPainting.h"

#include <QPainter>

#include <algorithm>

namespace duzedi {

namespace {

/// The middle of the screenshot, clear of its corners. It is most of the canvas, and nothing below it is ever seen.
QRect coveredPixels(const BackgroundScene &scene, const QTransform &toPixels)
{
    const double shorterSide = std::min(scene.content().width(), scene.content().height());
    const double inset = std::min(std::max(0.08 * shorterSide, 24.0), shorterSide / 2);
    return toPixels.mapRect(scene.content().adjusted(inset, inset, -inset, -inset)).toRect();
}

}

QTransform backgroundToView(const CanvasState &state)
{
    const QPointF corner = UpwardSpace{state.viewSize.height}.down(state.background->canvas).topLeft();
    return QTransform::fromTranslate(corner.x(), corner.y()).scale(state.displayScale, state.displayScale);
}

void BackgroundPreview::paint(QPainter &painter, const CanvasState &state)
{
    const Shown wanted{state.background, state.baseImage.cacheKey(), state.viewSize, state.pixelScale};
    if (m_shown != wanted) {
        m_shown = wanted;
        render(state);
    }
    painter.save();
    painter.setRenderHint(QPainter::SmoothPixmapTransform, false); // pixel for pixel
    painter.drawImage(m_corner, m_image);
    painter.restore();
}

void BackgroundPreview::render(const CanvasState &state)
{
    const double scale = state.pixelScale;
    const QRectF view(0, 0, state.viewSize.width, state.viewSize.height);
    const QRectF visible = UpwardSpace{state.viewSize.height}.down(state.background->canvas) & view;
    const QRect pixels = QRectF(visible.topLeft() * scale, visible.size() * scale).toAlignedRect();
    if (m_image.size() != pixels.size())
        m_image = QImage(pixels.size(), QImage::Format_ARGB32_Premultiplied);
    m_image.setDevicePixelRatio(1);
    const BackgroundScene scene = backgroundScene(state);
    const QTransform toView = backgroundToView(state);
    const QRegion uncovered = QRegion(pixels) - coveredPixels(scene, toView * QTransform::fromScale(scale, scale));
    paintInParallel(m_image, [&](QPainter &painter) {
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        painter.fillRect(m_image.rect(), Qt::transparent);
        painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        painter.translate(-pixels.topLeft());
        painter.setClipRegion(state.baseImage.hasAlphaChannel() ? QRegion(pixels) : uncovered);
        painter.scale(scale, scale);
        painter.setTransform(toView, true);
        paintBackdrop(painter, scene, TransparentCanvas::checkered);
        painter.setClipping(false);
        painter.save();
        painter.setClipPath(scene.contentShape());
        painter.drawImage(scene.content(), state.baseImage);
        painter.restore();
        paintContentOutline(painter, scene);
    });
    m_image.setDevicePixelRatio(scale);
    m_corner = QPointF(pixels.topLeft()) / scale;
}

}
