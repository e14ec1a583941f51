#include "Selection/Magnifier.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassContainerStyles.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Selection/MagnifierColorSampler.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

namespace Metrics {
constexpr Size panel{136, 176};
constexpr double cornerRadius = 12;
constexpr double padding = 8;
constexpr double pointerGap = 16;
constexpr double screenMargin = 12;
constexpr double lensSide = 120;
constexpr double lensRadius = 9;
constexpr int magnifiedPixel = 8; // device pixels for each pixel of the picture
constexpr double keyCapHeight = 14;
constexpr double swatch = 9;
}

/// On the far side of the pointer where there is room, else on the near side, and always inside.
double beside(double pointer, double length, double low, double high)
{
    using namespace Metrics;
    const double far = pointer + pointerGap;
    const double position = far + length <= high - screenMargin ? far : pointer - pointerGap - length;
    return std::min(std::max(position, low + screenMargin), high - screenMargin - length);
}

GlassBox panelBox(const MagnifierVisualTheme &theme)
{
    return {.cornerRadius = Metrics::cornerRadius,
            .fill = theme.surface,
            .stroke = theme.border,
            .shadow = {theme.shadow, 11, 3},
            .glint = theme.innerHighlight};
}

}

Magnifier::Magnifier(QImage picture, const Rect &bounds, double scale, const MagnifierVisualTheme &theme)
    : m_picture(std::move(picture))
    , m_bounds(bounds)
    , m_space{bounds.height}
    , m_scale(scale)
    , m_theme(theme)
{
}

Rect Magnifier::frame(Point pointer, const Rect &bounds)
{
    const auto [width, height] = Metrics::panel;
    return Rect{beside(pointer.x, width, bounds.minX(), bounds.maxX()),
                beside(pointer.y, height, bounds.minY(), bounds.maxY()), width, height}
        .integral();
}

QRect Magnifier::paintedRect(Point pointer) const
{
    return m_space.down(frame(pointer, m_bounds)).toAlignedRect().marginsAdded(panelBox(m_theme).shadow.margins());
}

QPoint Magnifier::pixelAt(Point pointer) const
{
    const QPointF position = m_space.down(pointer) * m_scale;
    return {static_cast<int>(std::floor(position.x())), static_cast<int>(std::floor(position.y()))};
}

std::optional<MagnifierColorSample> Magnifier::sample(Point pointer) const
{
    const QPoint pixel = pixelAt(pointer);
    return MagnifierColorSampler::sampleColor(m_picture, pixel.x(), pixel.y());
}

void Magnifier::paint(QPainter &painter, Point pointer, MagnifierColorFormat format) const
{
    using namespace Metrics;
    const QRectF panel = m_space.down(frame(pointer, m_bounds));
    const QRectF lens(panel.x() + padding, panel.bottom() - padding - lensSide, lensSide, lensSide);
    const QRectF readout(lens.x(), panel.y() + padding, lensSide, lens.y() - panel.y() - 2 * padding);

    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    panelBox(m_theme).paint(painter, panel);
    paintLens(painter, lens, pixelAt(pointer));
    paintReadout(painter, readout, pointer, format);
    painter.restore();
}

/// The pixel under the pointer lies in the middle, also near the edges of the screen.
void Magnifier::paintLens(QPainter &painter, const QRectF &lens, QPoint pixel) const
{
    constexpr int cell = Metrics::magnifiedPixel;
    const int side = static_cast<int>(std::lround(lens.width() * m_scale));
    const QRect middle(side / 2 - cell / 2, side / 2 - cell / 2, cell, cell);

    QImage view(side, side, QImage::Format_RGB32);
    view.fill(composedOver(m_theme.surface, Qt::gray));
    QPainter content(&view);
    const int reach = side / 2 / cell + 1;
    const QRect around(pixel - QPoint(reach, reach), pixel + QPoint(reach, reach));
    const QRect shown = around & m_picture.rect();
    content.drawImage(QRect(middle.topLeft() + (shown.topLeft() - pixel) * cell, shown.size() * cell), m_picture,
                      shown);

    const auto cross = [&](int thickness, const QColor &color) {
        const int edge = thickness / 2;
        const QRect box = middle.adjusted(-1, -1, 1, 1);
        const QPoint center = middle.center();
        content.fillRect(QRect(0, center.y() - edge, box.left(), thickness), color);
        content.fillRect(QRect(box.right() + 1, center.y() - edge, side, thickness), color);
        content.fillRect(QRect(center.x() - edge, 0, thickness, box.top()), color);
        content.fillRect(QRect(center.x() - edge, box.bottom() + 1, thickness, side), color);
    };
    cross(3, m_theme.crosshairHalo);
    cross(1, RuzidizoPalette::selectionBlue);
    content.setPen(m_theme.crosshairHalo);
    content.drawRect(middle.adjusted(-2, -2, 1, 1));
    content.setPen(RuzidizoPalette::selectionBlue);
    content.drawRect(middle.adjusted(-1, -1, 0, 0));
    content.end();

    QBrush brush(view);
    brush.setTransform(QTransform::fromTranslate(lens.x(), lens.y()).scale(1 / m_scale, 1 / m_scale));
    painter.setBrush(brush);
    painter.setPen(QPen(m_theme.border, 1));
    painter.drawPath(glassRoundedRect(lens, Metrics::lensRadius));
}

void Magnifier::paintReadout(QPainter &painter, const QRectF &area, Point pointer, MagnifierColorFormat format) const
{
    const double capsTop = area.top() - 1;
    const double copyCap = paintKeyCap(painter, area.right(), capsTop, QStringLiteral("Ctrl C"));
    paintKeyCap(painter, copyCap - 3, capsTop, QStringLiteral("⇧"));

    painter.setPen(m_theme.secondaryText);
    painter.setFont(glassFont(9.5, QFont::Medium));
    const QString position = QStringLiteral("X%1 Y%2").arg(std::floor(pointer.x)).arg(std::floor(pointer.y));
    painter.drawText(QRectF(area.left(), capsTop, area.width(), Metrics::keyCapHeight), Qt::AlignVCenter, position);

    const QRectF line(area.left(), area.bottom() - Metrics::keyCapHeight, area.width(), Metrics::keyCapHeight);
    const QRectF circle(line.left(), line.center().y() - Metrics::swatch / 2, Metrics::swatch, Metrics::swatch);
    const auto color = sample(pointer);
    paintSwatch(painter, circle, color);
    painter.setPen(m_theme.primaryText);
    painter.setFont(glassFont(10, QFont::DemiBold));
    const QString name = format == MagnifierColorFormat::hex ? QStringLiteral("HEX ") : QStringLiteral("RGB ");
    painter.drawText(line.adjusted(Metrics::swatch + 5, 0, 0, 0), Qt::AlignVCenter,
                     name + (color ? color->compactFormattedValue(format) : QStringLiteral("--")));
}

void Magnifier::paintSwatch(QPainter &painter, const QRectF &circle,
                            const std::optional<MagnifierColorSample> &sample) const
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(sample ? sample->color() : withOpacity(m_theme.secondaryText, 0.24));
    painter.drawEllipse(circle);
    if (!sample)
        return;
    const double brightness = (0.2126 * sample->red + 0.7152 * sample->green + 0.0722 * sample->blue) / 255;
    painter.setPen(QPen(brightness >= 0.58 ? QColor(0, 0, 0, 148) : QColor(255, 255, 255, 199), 0.75));
    painter.setBrush(Qt::NoBrush);
    painter.drawEllipse(circle.adjusted(0.25, 0.25, -0.25, -0.25));
}

/// Answers where the cap begins.
double Magnifier::paintKeyCap(QPainter &painter, double right, double top, const QString &text) const
{
    painter.setFont(glassFont(8.5, QFont::DemiBold));
    const double width = std::max(Metrics::keyCapHeight, painter.fontMetrics().horizontalAdvance(text) + 6.0);
    const QRectF cap(right - width, top, width, Metrics::keyCapHeight);
    painter.setPen(QPen(m_theme.keyCapBorder, 0.75));
    painter.setBrush(m_theme.keyCapFill);
    painter.drawPath(glassRoundedRect(cap, 4));
    painter.setPen(m_theme.secondaryText);
    painter.drawText(cap, Qt::AlignCenter, text);
    return cap.left();
}

}
