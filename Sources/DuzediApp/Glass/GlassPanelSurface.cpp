#include "Glass/GlassPanelSurface.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"

#include <QLinearGradient>
#include <QPainter>

namespace duzedi {

namespace {

/// Light that falls on the upper edge and fades on the way down.
void paintGlint(QPainter &painter, const QRectF &rect, double cornerRadius, const RuzidizoGlassTheme &theme)
{
    const QColor glow = withOpacity(theme.windowGlow, theme.isDark() ? 0.5 : 0.55);
    QLinearGradient light(rect.topLeft(), rect.bottomLeft());
    light.setColorAt(0, glow);
    light.setColorAt(0.55, withOpacity(glow, 0));
    painter.setPen(QPen(QBrush(light), 1));
    painter.drawPath(glassRoundedRect(rect.adjusted(1, 1, -1, -1), cornerRadius - 1));
}

}

SoftShadow GlassPanelSurface::shadow(const RuzidizoGlassTheme &theme) const
{
    return {theme.shadow, shadowRadius, shadowYOffset};
}

void GlassPanelSurface::paint(QPainter &painter, const QRectF &rect, const RuzidizoGlassTheme &theme) const
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    shadow(theme).paintAround(painter, rect, cornerRadius);
    painter.fillPath(glassRoundedRect(rect, cornerRadius), fill.value_or(theme.surfaceFill));
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(theme.hairline, 1));
    painter.drawPath(glassRoundedRect(rect.adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5));
    paintGlint(painter, rect.adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5, theme);
    painter.restore();
}

GlassPanelSurface glassPill(const RuzidizoGlassTheme &theme, double cornerRadius, bool opaque)
{
    GlassPanelSurface surface{cornerRadius, 18, 8, std::nullopt};
    if (opaque)
        surface.fill = glassPillOpaqueFill(theme);
    return surface;
}

QColor glassPillOpaqueFill(const RuzidizoGlassTheme &theme)
{
    return theme.isDark() ? QColor::fromRgbF(0.145F, 0.154F, 0.176F, 0.98F)
                          : QColor::fromRgbF(0.944F, 0.948F, 0.956F, 0.98F);
}

}
