#include "Glass/GlassMenuPainter.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainerStyles.h"
#include "Glass/GlassPanelSurface.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SymbolImageResolver.h"

#include <QIcon>
#include <QPainter>
#include <QStyleOptionMenuItem>

#include <algorithm>

namespace duzedi::GlassMenuPainter {

namespace {

constexpr int menuRadius = 10;
constexpr int itemRadius = 6;
constexpr int itemHeight = 26;
constexpr int separatorHeight = 9;
constexpr int iconSize = 16;
constexpr int padding = 9;
constexpr int iconGap = 9;
constexpr int shortcutGap = 28;

const SoftShadow menuShadow{QColor(0, 0, 0, 70), 12, 4};

bool hasIconColumn(const QStyleOptionMenuItem &item)
{
    return item.maxIconWidth > 0 || item.menuHasCheckableItems;
}

QColor popupFill(const RuzidizoGlassTheme &theme)
{
    QColor fill = composedOver(theme.surfaceFill, glassPillOpaqueFill(theme));
    fill.setAlpha(255);
    return fill;
}

/// Square and without a shadow where windows cannot be translucent.
void popup(QPainter &painter, const QRectF &rect, double radius, const SoftShadow &shadow)
{
    const GlassAppearance &appearance = GlassAppearance::shared();
    const RuzidizoGlassTheme &theme = appearance.theme();
    const bool composited = appearance.isComposited();
    const QColor outline = theme.isDark() ? QColor(255, 255, 255, 40) : QColor(0, 0, 0, 40);
    const QColor fill = popupFill(theme);
    painter.save();
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.fillRect(rect, Qt::transparent);
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    if (composited) {
        GlassBox{radius, fill, outline, shadow}.paint(painter, rect);
    } else {
        painter.fillRect(rect, fill);
        painter.setPen(composedOver(outline, fill));
        painter.drawRect(rect.adjusted(0.5, 0.5, -0.5, -0.5));
    }
    painter.restore();
}

}

int shadowWidth()
{
    return GlassAppearance::shared().isComposited() ? menuShadow.margins().bottom() : 0;
}

void panel(QPainter &painter, const QRect &window)
{
    const int margin = shadowWidth();
    popup(painter, window.adjusted(margin, margin, -margin, -margin), menuRadius, menuShadow);
}

void item(QPainter &painter, const QStyleOptionMenuItem &item)
{
    const RuzidizoGlassTheme &theme = glassTheme(item.palette);
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    const QRect rect = item.rect;
    if (item.menuItemType == QStyleOptionMenuItem::Separator) {
        painter.fillRect(QRectF(rect.x() + padding, rect.center().y(), rect.width() - 2 * padding, 1), theme.separator);
        painter.restore();
        return;
    }

    const bool enabled = item.state & QStyle::State_Enabled;
    const bool selected = enabled && (item.state & QStyle::State_Selected);
    if (selected)
        painter.fillPath(glassRoundedRect(rect, itemRadius), RuzidizoPalette::selectionBlue);
    const QColor color = selected ? QColor(Qt::white) : enabled ? theme.primaryText : theme.tertiaryText;

    int left = rect.x() + padding;
    if (hasIconColumn(item)) {
        const QRect place(left, rect.y() + (rect.height() - iconSize) / 2, iconSize, iconSize);
        if (item.checked)
            SymbolImageResolver::paint(painter, place, QStringLiteral("checkmark"), iconSize - 2, color);
        else if (!item.icon.isNull())
            item.icon.paint(&painter, place, Qt::AlignCenter,
                            !enabled       ? QIcon::Disabled
                                : selected ? QIcon::Selected
                                           : QIcon::Normal);
        left += iconSize + iconGap;
    }

    QFont font = item.font;
    if (item.menuItemType == QStyleOptionMenuItem::DefaultItem)
        font.setWeight(QFont::DemiBold);
    painter.setFont(font);
    painter.setPen(color);
    const QRect text(left, rect.y(), rect.right() - padding - left + 1, rect.height());
    constexpr int alignment = Qt::AlignVCenter | Qt::TextSingleLine | Qt::TextHideMnemonic;
    painter.drawText(text, alignment | Qt::AlignLeft, item.text.section(QLatin1Char('\t'), 0, 0));
    if (item.menuItemType == QStyleOptionMenuItem::SubMenu) {
        const QRect place(rect.right() - padding - 11, rect.y(), 12, rect.height());
        SymbolImageResolver::paint(painter, place, QStringLiteral("chevron.right"), 12, color);
    } else if (const QString shortcut = item.text.section(QLatin1Char('\t'), 1); !shortcut.isEmpty()) {
        painter.setPen(selected ? QColor(255, 255, 255, 200) : enabled ? theme.secondaryText : theme.tertiaryText);
        painter.drawText(text, alignment | Qt::AlignRight, shortcut);
    }
    painter.restore();
}

QSize itemSize(const QStyleOptionMenuItem &item, const QSize &text)
{
    if (item.menuItemType == QStyleOptionMenuItem::Separator)
        return {text.width(), separatorHeight};
    int width = text.width() + 2 * padding;
    if (hasIconColumn(item))
        width += iconSize + iconGap;
    if (item.menuItemType == QStyleOptionMenuItem::SubMenu || item.text.contains(QLatin1Char('\t')))
        width += shortcutGap;
    return {width, std::max(itemHeight, text.height() + 4)};
}

void toolTip(QPainter &painter, const QRect &rect)
{
    popup(painter, rect, 6, {});
}

}
