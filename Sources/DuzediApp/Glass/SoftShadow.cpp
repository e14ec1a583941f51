#include "Glass/SoftShadow.h"

#include "Glass/GlassShape.h"
#include "Imaging/PictureEffects.h"

#include <QCache>
#include <QHash>
#include <QImage>
#include <QMutex>
#include <QPainter>

#include <algorithm>
#include <array>
#include <cmath>

namespace duzedi {

namespace {

constexpr double sigmaPerRadius = 0.55;
constexpr double visibleSigmas = 2.6;

double spread(double radius)
{
    return std::ceil(radius * sigmaPerRadius * visibleSigmas);
}

/// A shape and its shadow, in device pixels.
struct ShadowTile {
    QSize shape;
    double cornerRadius = 0;
    double sigma = 0;
    double yOffset = 0;
    int margin = 0; // around the shape
    QRgb color = 0;
    bool isHollow = true; // without the shadow on the shape itself

    bool operator==(const ShadowTile &) const = default;
};

size_t qHash(const ShadowTile &tile, size_t seed)
{
    return qHashMulti(seed, tile.shape.width(), tile.shape.height(), tile.cornerRadius, tile.sigma, tile.yOffset,
                      tile.margin, tile.color, tile.isHollow);
}

QImage shapeMask(const ShadowTile &tile, double yOffset)
{
    QImage mask(tile.shape + QSize(2 * tile.margin, 2 * tile.margin), QImage::Format_ARGB32_Premultiplied);
    mask.fill(Qt::transparent);
    QPainter painter(&mask);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF shape(QPointF(tile.margin, tile.margin + yOffset), QSizeF(tile.shape));
    painter.fillPath(glassRoundedRect(shape, tile.cornerRadius), Qt::black);
    return mask;
}

QImage render(const ShadowTile &tile)
{
    QImage shadow = blurredImage(shapeMask(tile, tile.yOffset), std::max(tile.sigma, 0.1));
    QPainter painter(&shadow);
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(shadow.rect(), QColor::fromRgba(tile.color));
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
    if (tile.isHollow)
        painter.drawImage(0, 0, shapeMask(tile, 0));
    return shadow;
}

QImage cachedTile(const ShadowTile &tile)
{
    constexpr int cacheKilobytes = 16 * 1024;
    static QMutex mutex;
    static QCache<ShadowTile, QImage> cache(cacheKilobytes);
    const QMutexLocker lock(&mutex);
    if (const QImage *known = cache.object(tile))
        return *known;
    const QImage image = render(tile);
    cache.insert(tile, new QImage(image), std::max<qsizetype>(1, image.sizeInBytes() / 1024));
    return image;
}

/// Start, end of the first corner, start of the second, end.
using Cuts = std::array<double, 4>;

/// Between device pixels, so that neighbouring parts neither overlap nor leave a line between them.
Cuts onWholePixels(Cuts cuts, double scale, double offset)
{
    for (double &cut : cuts)
        cut = (std::round(cut * scale + offset) - offset) / scale;
    return cuts;
}

/// Draws the nine parts of `tile`; the corners keep their size.
void drawStretched(QPainter &painter, const QImage &tile, const Cuts &fromX, const Cuts &fromY, const Cuts &toX,
                   const Cuts &toY, bool isHollow)
{
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const QRectF source(QPointF(fromX[column], fromY[row]), QPointF(fromX[column + 1], fromY[row + 1]));
            const QRectF target(QPointF(toX[column], toY[row]), QPointF(toX[column + 1], toY[row + 1]));
            const bool isEmpty = isHollow && row == 1 && column == 1;
            if (!isEmpty && !source.isEmpty() && !target.isEmpty())
                painter.drawImage(target, tile, source);
        }
    }
}

}

QMargins SoftShadow::margins() const
{
    const int reach = static_cast<int>(spread(radius));
    const int offset = static_cast<int>(std::ceil(yOffset));
    return {reach, std::max(0, reach - offset), reach, std::max(0, reach + offset)};
}

void SoftShadow::paintAround(QPainter &painter, const QRectF &rect, double cornerRadius) const
{
    paint(painter, rect, cornerRadius, true);
}

void SoftShadow::paintBelow(QPainter &painter, const QRectF &rect, double cornerRadius) const
{
    paint(painter, rect, cornerRadius, false);
}

void SoftShadow::paint(QPainter &painter, const QRectF &rect, double cornerRadius, bool isHollow) const
{
    if (rect.isEmpty() || color.alpha() == 0)
        return;
    // Text and lines may be scaled as well: the tile has the pixels that are really painted.
    const double scale = painter.device()->devicePixelRatioF() * std::max(0.01, painter.worldTransform().m11());
    const int margin = static_cast<int>(std::ceil((spread(radius) + std::abs(yOffset)) * scale));
    const int corner = static_cast<int>(std::ceil(glassCornerReach(cornerRadius) * scale)) + margin;
    const auto fitted = [corner](double length) {
        return std::clamp(static_cast<int>(std::lround(length)), 1, 2 * corner + 2);
    };
    const QSize shape(fitted(rect.width() * scale), fitted(rect.height() * scale));
    const QImage tile = cachedTile({shape, cornerRadius * scale, radius * sigmaPerRadius * scale, yOffset * scale,
                                    margin, color.rgba(), isHollow});

    const auto cut = [&](int length) { return std::min(corner, length / 2) + margin; };
    const int cutX = cut(shape.width());
    const int cutY = cut(shape.height());
    const double points = 1 / scale;
    const QRectF whole = rect.adjusted(-margin * points, -margin * points, margin * points, margin * points);
    const Cuts fromX{0, double(cutX), double(tile.width() - cutX), double(tile.width())};
    const Cuts fromY{0, double(cutY), double(tile.height() - cutY), double(tile.height())};
    Cuts toX{whole.left(), whole.left() + cutX * points, whole.right() - cutX * points, whole.right()};
    Cuts toY{whole.top(), whole.top() + cutY * points, whole.bottom() - cutY * points, whole.bottom()};
    if (2 * cutX == tile.width()) // the corners of a small shape meet
        toX[2] = toX[1];
    if (2 * cutY == tile.height())
        toY[2] = toY[1];
    // Smoothed edges would leave seams between the parts.
    const bool smooth = painter.testRenderHint(QPainter::Antialiasing);
    painter.setRenderHint(QPainter::Antialiasing, false);
    const QTransform &toDevice = painter.deviceTransform();
    drawStretched(painter, tile, fromX, fromY, onWholePixels(toX, toDevice.m11(), toDevice.dx()),
                  onWholePixels(toY, toDevice.m22(), toDevice.dy()), isHollow);
    painter.setRenderHint(QPainter::Antialiasing, smooth);
}

}
