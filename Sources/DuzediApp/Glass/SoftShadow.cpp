#include "Glass/SoftShadow.h"

#include "Glass/GlassShape.h"

#include <QCache>
#include <QHash>
#include <QImage>
#include <QMutex>
#include <QPainter>

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace duzedi {

namespace {

constexpr double sigmaPerRadius = 0.55;
constexpr double visibleSigmas = 2.6;

double spread(double radius)
{
    return std::ceil(radius * sigmaPerRadius * visibleSigmas);
}

/// A shape in device pixels. Its corners are as large as `band` in the picture of its shadow.
struct ShadowTile {
    QSize shape;
    double cornerRadius = 0;
    double sigma = 0;
    double yOffset = 0;
    int margin = 0; // around the shape
    QRgb color = 0;

    bool operator==(const ShadowTile &) const = default;
};

size_t qHash(const ShadowTile &tile, size_t seed)
{
    return qHashMulti(seed, tile.shape.width(), tile.shape.height(), tile.cornerRadius, tile.sigma, tile.yOffset,
                      tile.margin, tile.color);
}

std::vector<float> gaussianKernel(double sigma)
{
    const int reach = static_cast<int>(std::ceil(sigma * 3));
    std::vector<float> kernel(static_cast<size_t>(2 * reach + 1));
    float sum = 0;
    for (int i = -reach; i <= reach; ++i)
        sum += kernel[static_cast<size_t>(i + reach)] = static_cast<float>(std::exp(-0.5 * i * i / (sigma * sigma)));
    for (float &weight : kernel)
        weight /= sum;
    return kernel;
}

/// Blurs along the rows and returns the picture turned by its diagonal; twice gives it back upright.
std::vector<float> blurredAndTransposed(const std::vector<float> &source, int width, int height,
                                        const std::vector<float> &kernel)
{
    const int reach = static_cast<int>(kernel.size() / 2);
    std::vector<float> result(source.size());
    for (int y = 0; y < height; ++y) {
        const float *row = source.data() + static_cast<size_t>(y) * static_cast<size_t>(width);
        for (int x = 0; x < width; ++x) {
            float sum = 0;
            for (int i = std::max(-reach, -x); i <= std::min(reach, width - 1 - x); ++i)
                sum += row[x + i] * kernel[static_cast<size_t>(i + reach)];
            result[static_cast<size_t>(x) * static_cast<size_t>(height) + static_cast<size_t>(y)] = sum;
        }
    }
    return result;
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
    const QImage shifted = shapeMask(tile, tile.yOffset);
    const int width = shifted.width();
    const int height = shifted.height();
    std::vector<float> alpha(static_cast<size_t>(width) * static_cast<size_t>(height));
    for (int y = 0; y < height; ++y) {
        const auto *row = reinterpret_cast<const QRgb *>(shifted.constScanLine(y));
        std::transform(row, row + width, alpha.begin() + static_cast<ptrdiff_t>(y) * width,
                       [](QRgb pixel) { return static_cast<float>(qAlpha(pixel)); });
    }
    const auto kernel = gaussianKernel(std::max(tile.sigma, 0.1));
    alpha = blurredAndTransposed(alpha, width, height, kernel);
    alpha = blurredAndTransposed(alpha, height, width, kernel);

    QImage result = shapeMask(tile, 0);
    const float opacity = static_cast<float>(qAlpha(tile.color)) / 255.0F;
    for (int y = 0; y < height; ++y) {
        auto *row = reinterpret_cast<QRgb *>(result.scanLine(y));
        for (int x = 0; x < width; ++x) {
            const float outside = 1 - static_cast<float>(qAlpha(row[x])) / 255.0F;
            const float value = alpha[static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)];
            row[x] = qPremultiply(qRgba(qRed(tile.color), qGreen(tile.color), qBlue(tile.color),
                                        static_cast<int>(std::lround(value * opacity * outside))));
        }
    }
    return result;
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
                   const Cuts &toY)
{
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const QRectF source(QPointF(fromX[column], fromY[row]), QPointF(fromX[column + 1], fromY[row + 1]));
            const QRectF target(QPointF(toX[column], toY[row]), QPointF(toX[column + 1], toY[row + 1]));
            const bool isInside = row == 1 && column == 1;
            if (!isInside && !source.isEmpty() && !target.isEmpty())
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
    const QImage tile = cachedTile(
        {shape, cornerRadius * scale, radius * sigmaPerRadius * scale, yOffset * scale, margin, color.rgba()});

    const auto cut = [&](int length) { return std::min(corner, length / 2) + margin; };
    const int cutX = cut(shape.width());
    const int cutY = cut(shape.height());
    const double points = 1 / scale;
    const QRectF whole = rect.adjusted(-margin * points, -margin * points, margin * points, margin * points);
    const Cuts fromX{0, double(cutX), double(tile.width() - cutX), double(tile.width())};
    const Cuts fromY{0, double(cutY), double(tile.height() - cutY), double(tile.height())};
    const Cuts toX{whole.left(), whole.left() + cutX * points, whole.right() - cutX * points, whole.right()};
    const Cuts toY{whole.top(), whole.top() + cutY * points, whole.bottom() - cutY * points, whole.bottom()};
    // Smoothed edges would leave seams between the parts.
    const bool smooth = painter.testRenderHint(QPainter::Antialiasing);
    painter.setRenderHint(QPainter::Antialiasing, false);
    const QTransform &toDevice = painter.deviceTransform();
    drawStretched(painter, tile, fromX, fromY, onWholePixels(toX, toDevice.m11(), toDevice.dx()),
                  onWholePixels(toY, toDevice.m22(), toDevice.dy()));
    painter.setRenderHint(QPainter::Antialiasing, smooth);
}

}
