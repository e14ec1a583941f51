#include "Recording/GIFMouseMarks.h"

#include "Screen/ImageSpace.h"

#include <QPainter>

#include <algorithm>

namespace duzedi {

namespace {

constexpr QColor markColor(0, 122, 255);

QRect pixelsOf(const QRectF &ellipse, double lineWidth)
{
    return ellipse.adjusted(-lineWidth, -lineWidth, lineWidth, lineWidth).toAlignedRect();
}

}

GIFMouseMarks::GIFMouseMarks(const Rect &region, QSize pixels, GIFMouseOverlayOptions options)
    : m_region(region)
    , m_scaleX(pixels.width() / std::max(region.width, 1.0))
    , m_scaleY(pixels.height() / std::max(region.height, 1.0))
    , m_options(options)
{
}

QRect GIFMouseMarks::paint(QImage &picture, const MouseSnapshot &mouse, Date now) const
{
    const double scale = std::max(m_scaleX, m_scaleY);
    const auto circle = [&](Point global, double radius) {
        const Point place = global - m_region.origin();
        const QPointF center = imageSpace(picture).down(Point{place.x * m_scaleX, place.y * m_scaleY});
        return QRectF(center - QPointF(radius, radius), center + QPointF(radius, radius));
    };
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    QRect painted;
    if (m_options.showsCursor && m_region.contains(mouse.globalLocation)) {
        const QRectF dot = circle(mouse.globalLocation, 5 * scale);
        painter.setPen(Qt::NoPen);
        painter.setBrush(markColor);
        painter.drawEllipse(dot);
        painted |= pixelsOf(dot, 1);
    }
    if (!m_options.showsClickEffects)
        return painted;
    const double lineWidth = std::max(2 * scale, 1.0);
    painter.setBrush(Qt::NoBrush);
    for (const ClickRipple &ripple : mouse.ripples) {
        if (!m_region.contains(ripple.globalPoint))
            continue;
        const double age = now.seconds - ripple.timestamp.seconds;
        const double progress = std::clamp(age / MouseTrackingService::rippleLifetime, 0.0, 1.0);
        QColor color = markColor;
        color.setAlphaF(static_cast<float>(std::max(0.7 - progress, 0.1)));
        painter.setPen(QPen(color, lineWidth));
        const QRectF ring = circle(ripple.globalPoint, scale * (10 + 22 * progress));
        painter.drawEllipse(ring);
        painted |= pixelsOf(ring, lineWidth);
    }
    return painted;
}

}
