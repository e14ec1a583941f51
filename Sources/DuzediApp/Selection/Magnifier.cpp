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

/// In the loupe's picture, whose margins hold the shadow.
QRectF panelRect(const QMargins &shadow)
{
    return {double(shadow.left()), double(shadow.top()), Metrics::panel.width, Metrics::panel.height};
}

QRectF lensRect(const QRectF &panel)
{
    using namespace Metrics;
    return {panel.x() + padding, panel.bottom() - padding - lensSide, lensSide, lensSide};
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
    , m_panel(emptyPanel())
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

/// Drawn once: it takes longer than all the rest.
QImage Magnifier::emptyPanel() const
{
    const GlassBox box = panelBox(m_theme);
    const QRectF panel = panelRect(box.shadow.margins());
    const QSizeF size = panel.marginsAdded(box.shadow.margins()).size();
    QImage image((size * m_scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(m_scale);
    image.fill(Qt::transparent);

    QPainter painter(&image);
    box.paint(painter, panel);
    painter.setRenderHint(QPainter::Antialiasing);
    const QPainterPath lens = glassRoundedRect(lensRect(panel), Metrics::lensRadius);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
    painter.fillPath(lens, Qt::black);
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter.strokePath(lens, QPen(m_theme.border, 1));
    painter.end();
    image.setDevicePixelRatio(1);
    return image;
}

QImage Magnifier::image(Point pointer, MagnifierColorFormat format) const
{
    const QRectF panel = panelRect(panelBox(m_theme).shadow.margins());
    const QRectF lens = lensRect(panel);
    QImage image(m_panel.size(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);

    QPainter painter(&image);
    paintLens(painter, QRectF(lens.topLeft() * m_scale, lens.size() * m_scale).toRect(), pixelAt(pointer));
    painter.drawImage(0, 0, m_panel);
    painter.scale(m_scale, m_scale);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF readout(lens.x(), panel.y() + Metrics::padding, lens.width(),
                         lens.y() - panel.y() - 2 * Metrics::padding);
    paintReadout(painter, readout, pointer, format);
    return image;
}

/// In device pixels. The pixel under the pointer lies in the middle, also near the edges of the screen.
void Magnifier::paintLens(QPainter &painter, const QRect &lens, QPoint pixel) const
{
    constexpr int cell = Metrics::magnifiedPixel;
    const QRect middle(lens.x() + lens.width() / 2 - cell / 2, lens.y() + lens.height() / 2 - cell / 2, cell, cell);
    const int reach = lens.width() / 2 / cell + 1;
    const auto magnify = [&](const QRect &pixels) {
        const QRect shown = pixels & m_picture.rect();
        painter.drawImage(QRect(middle.topLeft() + (shown.topLeft() - pixel) * cell, shown.size() * cell), m_picture,
                          shown);
    };

    painter.save();
    painter.setClipRect(lens);
    painter.fillRect(lens, composedOver(m_theme.surface, Qt::gray));
    magnify({pixel - QPoint(reach, reach), pixel + QPoint(reach, reach)});
    const auto cross = [&](int reachAcross, const QColor &color) {
        const QPoint across(reachAcross, reachAcross);
        const QRect center(middle.center() - across, middle.center() + across);
        painter.fillRect(QRect(lens.x(), center.y(), lens.width(), center.height()), color);
        painter.fillRect(QRect(center.x(), lens.y(), center.width(), lens.height()), color);
    };
    cross(1, m_theme.crosshairHalo);
    cross(0, RuzidizoPalette::selectionBlue);
    painter.fillRect(middle.adjusted(-2, -2, 2, 2), m_theme.crosshairHalo);
    painter.fillRect(middle.adjusted(-1, -1, 1, 1), RuzidizoPalette::selectionBlue);
    magnify({pixel, pixel});
    painter.restore();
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
