#include "Settings/Controls/SettingsBadge.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassShape.h"
#include "Glass/SymbolImageResolver.h"

#include <QPainter>

namespace duzedi {

namespace {

constexpr int side = 26;
constexpr double cornerRadius = 8;
constexpr double symbolSize = 15;

}

QColor settingsColor(SettingsTint tint, const QWidget &widget)
{
    const RuzidizoGlassTheme &theme = glassTheme(widget);
    switch (tint) {
    case SettingsTint::accent:
        return widget.palette().color(QPalette::Link);
    case SettingsTint::good:
        return theme.isDark() ? QColor(88, 214, 141) : QColor(24, 128, 66);
    case SettingsTint::warning:
        return theme.isDark() ? QColor(255, 179, 71) : QColor(176, 92, 0);
    case SettingsTint::neutral:
        break;
    }
    return theme.primaryText;
}

SettingsBadge::SettingsBadge(const QString &symbol, SettingsTint tint)
    : m_symbol(symbol)
    , m_tint(tint)
{
    setFixedSize(side, side);
}

void SettingsBadge::setTint(SettingsTint tint)
{
    m_tint = tint;
    update();
}

void SettingsBadge::paintEvent(QPaintEvent *)
{
    const QColor color = settingsColor(m_tint, *this);
    const QColor tile = m_tint == SettingsTint::neutral ? glassTheme(*this).controlFill : withOpacity(color, 0.14);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(glassRoundedRect(rect(), cornerRadius), tile);
    SymbolImageResolver::paint(painter, rect(), m_symbol, symbolSize, color);
}

}
