#include "Background/BackgroundFill.h"

#include "Background/BackgroundPicture.h"
#include "Background/BackgroundPreset.h"
#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"
#include "Glass/SoftShadow.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

QLinearGradient diagonal(const QRectF &canvas, const QColor &start, const QColor &end)
{
    QLinearGradient gradient(canvas.topLeft(), canvas.bottomRight());
    gradient.setColorAt(0, start);
    gradient.setColorAt(1, end);
    return gradient;
}

bool usesCard(Size picture, const QRectF &canvas)
{
    return canvas.height() / std::max(canvas.width(), 1.0) >= 1.18
        && picture.width / std::max(picture.height, 1.0) >= 1.15;
}

void drawPicture(QPainter &painter, const QRectF &place, const BackgroundPicture &picture, double brightness,
                 double blurRadius)
{
    const double scale = place.width() / picture.size().width * painter.deviceTransform().m11();
    const QImage image = picture.adjusted(brightness, blurRadius, scale);
    painter.drawImage(place, image, QRectF(image.rect()));
}

/// Covers the whole canvas, also its outermost pixels.
void drawCovering(QPainter &painter, const QRectF &canvas, const BackgroundPicture &picture,
                  const BackgroundImageAdjustment &adjustment)
{
    constexpr double overlap = 1;
    const Size size = picture.size();
    const double fill =
        std::max((canvas.width() + 2 * overlap) / size.width, (canvas.height() + 2 * overlap) / size.height)
        * std::max(adjustment.scale, 1.0);
    QRectF place(0, 0, size.width * fill, size.height * fill);
    place.moveCenter(canvas.center() + QPointF(adjustment.offsetX, -adjustment.offsetY));
    drawPicture(painter, place, picture, adjustment.brightness, adjustment.blurRadius);
}

void drawCard(QPainter &painter, const QRectF &canvas, const BackgroundPicture &picture)
{
    const Size size = picture.size();
    const double fit = std::min(canvas.width() / size.width, canvas.height() / size.height) * 0.92;
    QRectF card(0, 0, std::round(size.width * fit), std::round(size.height * fit));
    card.moveTopLeft((canvas.center() - card.center()).toPoint());
    const double radius = std::min(std::min(card.width(), card.height()) * 0.035, 26.0);
    SoftShadow{QColor(0, 0, 0, 56), 38, 18}.paintAround(painter, card.adjusted(1, 1, -1, -1), radius);
    painter.setClipPath(glassRoundedRect(card, radius), Qt::IntersectClip);
    drawPicture(painter, card, picture, 1, 0);
}

}

QColor toColor(const StoredColor &color)
{
    const auto part = [](double value) { return static_cast<float>(std::clamp(value, 0.0, 1.0)); };
    return QColor::fromRgbF(part(color.red), part(color.green), part(color.blue), part(color.alpha));
}

void renderPresetBackground(QPainter &painter, const QRectF &canvas, const QString &id)
{
    if (const auto preset = BackgroundPreset::preset(id))
        painter.fillRect(canvas, diagonal(canvas, toColor(preset->gradient.start), toColor(preset->gradient.end)));
    else
        painter.fillRect(canvas, emptyBackgroundColor);
}

void renderSolidColorBackground(QPainter &painter, const QRectF &canvas, const QColor &color)
{
    const bool isDark = 0.299 * color.redF() + 0.587 * color.greenF() + 0.114 * color.blueF() < 0.5;
    painter.fillRect(canvas,
                     diagonal(canvas, composedOver(clearWhite(isDark ? 0.12 : 0.18), color),
                              composedOver(clearBlack(isDark ? 0.08 : 0.12), color)));
    const QPointF light(canvas.center().x(), canvas.top() - 0.12 * canvas.height());
    QRadialGradient highlight(light, 0.9 * std::max(canvas.width(), canvas.height()));
    highlight.setColorAt(0, clearWhite(isDark ? 0.10 : 0.16));
    highlight.setColorAt(1, clearWhite(0));
    painter.fillRect(canvas, highlight);
}

void drawAspectFill(QPainter &painter, const QRectF &canvas, const BackgroundPicture &picture,
                    const BackgroundImageAdjustment &adjustment)
{
    painter.save();
    painter.setClipRect(canvas, Qt::IntersectClip);
    if (usesCard(picture.size(), canvas)) {
        drawCovering(painter, canvas, picture,
                     {.brightness = std::max(adjustment.brightness - 0.1, 0.72),
                      .blurRadius = std::max(adjustment.blurRadius + 10, 14.0),
                      .scale = std::max(adjustment.scale, 1.08),
                      .offsetX = adjustment.offsetX,
                      .offsetY = adjustment.offsetY});
        drawCard(painter, canvas, picture);
    } else {
        drawCovering(painter, canvas, picture, adjustment);
    }
    painter.restore();
}

void renderTransparentCanvasPreview(QPainter &painter, const QRectF &canvas)
{
    const double smallest = 8 / painter.worldTransform().m11(); // points of the screen
    const double side = std::max(std::min(canvas.width(), canvas.height()) / 24, smallest);
    painter.fillRect(canvas, QColor::fromRgbF(0.97F, 0.97F, 0.97F));
    for (int row = 0; row * side < canvas.height(); ++row) {
        for (int column = (row + 1) % 2; column * side < canvas.width(); column += 2) {
            const QRectF cell(canvas.left() + column * side, canvas.bottom() - (row + 1) * side, side, side);
            painter.fillRect(cell & canvas, QColor::fromRgbF(0.91F, 0.91F, 0.91F));
        }
    }
}

}
