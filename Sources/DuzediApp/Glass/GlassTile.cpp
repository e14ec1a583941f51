#include "Glass/GlassTile.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"
#include "Glass/SoftShadow.h"
#include "Storage/UserDefaults.h"

#include <QLinearGradient>
#include <QPainter>

namespace duzedi {

namespace {

void paintHollow(QPainter &painter, const QRectF &rect, const RuzidizoGlassTheme &theme)
{
    const bool dark = theme.isDark();
    QLinearGradient depth(rect.topLeft(), rect.bottomLeft());
    depth.setColorAt(0, clearBlack(dark ? 0.24 : 0.18));
    depth.setColorAt(0.5, clearBlack(dark ? 0.12 : 0.05));
    depth.setColorAt(1, clearWhite(dark ? 0.04 : 0.12));
    painter.setCompositionMode(QPainter::CompositionMode_SoftLight);
    painter.fillPath(glassRoundedRect(rect, GlassTile::cornerRadius), depth);
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);

    // The shadow that the upper edge throws into the hollow.
    const QRectF inner = rect.adjusted(1.5, 1.5, -1.5, -1.5);
    QLinearGradient edge(inner.topLeft(), inner.bottomLeft());
    edge.setColorAt(0, clearBlack(dark ? 0.18 : 0.12));
    edge.setColorAt(0.26, clearBlack(0));
    painter.setPen(QPen(QBrush(edge), 1));
    painter.drawPath(glassRoundedRect(inner, GlassTile::cornerRadius - 1));
}

}

void GlassTile::paint(QPainter &painter, const QRectF &rect, const RuzidizoGlassTheme &theme) const
{
    if (fill.alpha() == 0 && borderWidth <= 0)
        return;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(Qt::NoBrush);
    SoftShadow{shadow, shadowRadius, shadowYOffset}.paintAround(painter, rect, cornerRadius);
    painter.fillPath(glassRoundedRect(rect, cornerRadius), fill);
    if (litFromInside)
        paintHollow(painter, rect, theme);
    if (borderWidth > 0) {
        const double half = borderWidth / 2;
        painter.setPen(QPen(border, borderWidth));
        painter.drawPath(glassRoundedRect(rect.adjusted(half, half, -half, -half), cornerRadius - half));
    }
    painter.restore();
}

GlassTile glassIconTile(const RuzidizoGlassTheme &theme, const GlassButtonState &state)
{
    const bool inset = state.selected || state.pressed;
    GlassTile tile;
    tile.opacity = state.pressed ? 0.86 : 1;
    if (inset) {
        tile.fill = clearBlack(theme.isDark() ? 0.24 : 0.1);
        tile.border = theme.isDark() ? clearWhite(0.08) : clearBlack(0.1);
        tile.borderWidth = 1;
        tile.shadow = withOpacity(theme.shadow, 0.1);
        tile.shadowRadius = 1.6;
        tile.shadowYOffset = 1;
        tile.litFromInside = true;
    } else if (state.hovered) {
        tile.fill = theme.controlHighlight;
        tile.border = theme.hairline;
        tile.borderWidth = 1;
        tile.shadow = withOpacity(theme.shadow, 0.22);
        tile.shadowRadius = 8;
        tile.shadowYOffset = 4;
    }
    return tile;
}

GlassTile glassToolbarTile(const RuzidizoGlassTheme &theme, const GlassButtonState &state, bool outlined)
{
    const bool sunk = state.selected || state.pressed;
    GlassTile tile;
    if (!state.enabled || (!sunk && !state.hovered))
        return tile;
    if (outlined) {
        tile.fill = state.selected ? theme.selectedFill
            : state.pressed        ? theme.controlPressedFill
                                   : theme.controlHighlight;
        tile.border = state.selected ? theme.selectedStroke : theme.hairline;
        tile.borderWidth = state.selected ? 1.5 : 1;
    } else if (sunk) {
        tile.fill = clearBlack(theme.isDark() ? 0.24 : 0.12);
        tile.border = theme.isDark() ? clearWhite(0.08) : clearBlack(0.08);
        tile.borderWidth = 0.5;
        tile.shadow = clearBlack(0.1);
        tile.shadowRadius = 1.8;
        tile.shadowYOffset = 1;
        tile.litFromInside = true;
    } else {
        tile.fill = theme.controlHighlight;
        tile.shadow = clearBlack(0.08);
        tile.shadowRadius = 3;
        tile.shadowYOffset = 2;
    }
    return tile;
}

bool prefersOutlinedToolbars()
{
    return UserDefaults::standard().boolean(QStringLiteral("ruzidizo.useLegacyAnnotationToolbarUI")).value_or(false);
}

}
