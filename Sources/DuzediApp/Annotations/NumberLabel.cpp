#include "Annotations/NumberLabel.h"

#include "Annotations/AnnotationFont.h"
#include "Annotations/GlyphPicture.h"
#include "Glass/ColorSafety.h"

#include <QPainter>
#include <QTextLayout>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

/// White, unless the disc is so light that the number could not be read.
QColor labelColor(const QColor &disc)
{
    const auto linear = [](double component) { return std::pow(component, 2.2); };
    const RGBAComponents rgba = safeRGBAComponents(disc);
    const double luminance = 0.2126 * linear(rgba.red) + 0.7152 * linear(rgba.green) + 0.0722 * linear(rgba.blue);
    return luminance > 0.6 ? QColor(0x1C, 0x1C, 0x1E) : QColor(Qt::white);
}

GlyphPicture digits(std::int64_t value)
{
    QTextLayout layout(QString::number(value), annotationFont(QFont::Bold));
    layout.beginLayout();
    layout.createLine();
    layout.endLayout();
    GlyphPicture picture;
    picture.add(layout.glyphRuns(), {});
    return picture;
}

}

void paintNumberLabel(QPainter &painter, std::int64_t value, QPointF center, double diameter, const QColor &disc)
{
    constexpr double smallest = 8;
    constexpr double widestPart = 0.8; // of the disc
    const GlyphPicture picture = digits(value);
    const QRectF ink = picture.outline().boundingRect();
    const double wanted = std::max(diameter / 2, smallest) / annotationFontPixels;
    const double scale = std::min(wanted, widestPart * diameter / std::max(ink.width(), 1.0));
    painter.save();
    painter.translate(center);
    painter.scale(scale, -scale);
    painter.translate(-ink.center());
    picture.paint(painter, labelColor(disc));
    painter.restore();
}

}
