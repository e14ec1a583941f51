#include "Glass/GlassBackdrop.h"

#include "Glass/ColorSafety.h"

#include <QPainter>
#include <QRadialGradient>

namespace duzedi {

void paintGlassBackdrop(QPainter &painter, const QRectF &window, const RuzidizoGlassTheme &theme)
{
    QLinearGradient ground(window.topLeft(), window.bottomRight());
    ground.setColorAt(0, theme.windowBackgroundTop);
    ground.setColorAt(1, theme.windowBackgroundBottom);
    painter.fillRect(window, ground);

    constexpr double brightest = 30;
    constexpr double reach = 520;
    QRadialGradient glow(window.topLeft(), reach);
    glow.setColorAt(brightest / reach, theme.windowGlow);
    glow.setColorAt(1, withOpacity(theme.windowGlow, 0));
    painter.fillRect(window, glow);
}

}
