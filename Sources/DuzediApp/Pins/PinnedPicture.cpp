#include "Pins/PinnedPicture.h"

#include "Glass/GlassShape.h"

#include <QPainter>

namespace duzedi {

namespace {

/// The image at this size. On a screen with a fractional scale, whole points seldom make up exactly the image's own
/// pixels: it then keeps these, since a text that is stretched by one pixel is a blurred text.
QImage fitted(const QImage &image, QSize pixels)
{
    const QSize rest = pixels - image.size();
    const auto isRounding = [](int difference) { return difference >= 0 && difference <= 2; };
    if (isRounding(rest.width()) && isRounding(rest.height()))
        return image;
    return image.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

}

QImage PinnedPicture::render() const
{
    QImage result(pixels, QImage::Format_ARGB32_Premultiplied);
    result.fill(Qt::transparent);
    QImage content = fitted(image, pixels);
    content.setDevicePixelRatio(1);
    const QRectF shape = content.rect();

    QPainter painter(&result);
    painter.setRenderHint(QPainter::Antialiasing);
    const QPainterPath outline = glassRoundedRect(shape, cornerRadius);
    if (content.hasAlphaChannel())
        painter.fillPath(outline, background);
    painter.fillPath(outline, QBrush(content)); // clipping to the outline would make jagged corners
    const double half = edgeWidth / 2;
    painter.strokePath(glassRoundedRect(shape.adjusted(half, half, -half, -half), cornerRadius - half),
                       QPen(edge, edgeWidth));
    return result;
}

}
