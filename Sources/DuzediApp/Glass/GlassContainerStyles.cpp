#include "Glass/GlassContainerStyles.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"

#include <QLinearGradient>
#include <QPainter>

namespace duzedi {

namespace {

/// The light fades on its way down the sides.
void paintGlint(QPainter &painter, const QRectF &rect, double cornerRadius, const QColor &glint)
{
    QLinearGradient light(rect.topLeft(), rect.bottomLeft());
    light.setColorAt(0, glint);
    light.setColorAt(0.55, withOpacity(glint, 0));
    painter.setPen(QPen(QBrush(light), 1));
    painter.drawPath(glassRoundedRect(rect.adjusted(1.5, 1.5, -1.5, -1.5), cornerRadius - 1.5));
}

}

void GlassBox::paintSurface(QPainter &painter, const QRectF &rect) const
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(glassRoundedRect(rect, cornerRadius), fill);
    if (stroke.alpha() > 0) {
        painter.setBrush(Qt::NoBrush);
        painter.setPen(QPen(stroke, 1));
        painter.drawPath(glassRoundedRect(rect.adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5));
    }
    if (glint.alpha() > 0)
        paintGlint(painter, rect, cornerRadius, glint);
    painter.restore();
}

void GlassBox::paint(QPainter &painter, const QRectF &rect) const
{
    shadow.paintAround(painter, rect, cornerRadius);
    paintSurface(painter, rect);
}

GlassBox glassControlGroup(const RuzidizoGlassTheme &theme, double cornerRadius)
{
    return {cornerRadius, theme.elevatedSurfaceFill, theme.hairline, {withOpacity(theme.shadow, 0.55), 12, 6}};
}

GlassBox glassSearchField(const RuzidizoGlassTheme &theme, double cornerRadius)
{
    return {cornerRadius, theme.searchFieldFill, theme.searchFieldStroke, {withOpacity(theme.shadow, 0.25), 10, 4}};
}

GlassBox glassSegment(const RuzidizoGlassTheme &theme, double cornerRadius, bool selected, bool pressed)
{
    GlassBox box{cornerRadius, Qt::transparent, Qt::transparent, {Qt::transparent, 10, 4}};
    if (!selected && !pressed)
        return box;
    box.fill = selected ? theme.selectedFill : theme.controlHighlight;
    box.stroke = selected ? theme.selectedStroke : withOpacity(theme.hairline, 0.8);
    box.shadow.color = withOpacity(theme.shadow, 0.35);
    return box;
}

}
