#include "Glass/GlassPalette.h"

#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"

namespace duzedi {

QPalette glassPalette(const RuzidizoGlassTheme &theme)
{
    // Qt's widgets mix these colours themselves, which works only with opaque ones.
    const QColor window = theme.windowBackgroundTop;
    const auto solid = [&window](const QColor &color) { return composedOver(color, window); };

    QPalette palette;
    palette.setColor(QPalette::Window, window);
    palette.setColor(QPalette::WindowText, solid(theme.primaryText));
    palette.setColor(QPalette::Base, solid(theme.elevatedSurfaceFill));
    palette.setColor(QPalette::AlternateBase, solid(theme.surfaceFill));
    palette.setColor(QPalette::Text, solid(theme.primaryText));
    palette.setColor(QPalette::PlaceholderText, solid(theme.tertiaryText));
    palette.setColor(QPalette::Button, solid(theme.controlFill));
    palette.setColor(QPalette::ButtonText, solid(theme.primaryText));
    palette.setColor(QPalette::BrightText, Qt::white);
    palette.setColor(QPalette::ToolTipBase, solid(theme.elevatedSurfaceFill));
    palette.setColor(QPalette::ToolTipText, solid(theme.primaryText));
    palette.setColor(QPalette::Highlight, RuzidizoPalette::selectionBlue);
    palette.setColor(QPalette::HighlightedText, Qt::white);
    palette.setColor(QPalette::Link, theme.isDark() ? QColor(122, 176, 255) : RuzidizoPalette::selectionBlue);
    palette.setColor(glassSecondaryTextRole, solid(theme.secondaryText));
    palette.setColor(QPalette::Light, solid(theme.controlHighlight));
    palette.setColor(QPalette::Midlight, solid(theme.controlFill));
    palette.setColor(QPalette::Mid, window.darker(theme.isDark() ? 130 : 115));
    palette.setColor(QPalette::Dark, window.darker(theme.isDark() ? 160 : 140));
    palette.setColor(QPalette::Shadow, Qt::black);
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, solid(theme.tertiaryText));
    palette.setColor(QPalette::Disabled, QPalette::Highlight, solid(theme.controlPressedFill));
    return palette;
}

}
