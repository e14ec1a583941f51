#include "Settings/Controls/SettingsLink.h"

#include "Glass/GlassFont.h"
#include "Settings/Controls/SettingsLabel.h"

#include <QPainter>

namespace duzedi {

SettingsLink::SettingsLink(L10nKey title)
{
    setFont(glassFont(12, QFont::DemiBold));
    setCursor(Qt::PointingHandCursor);
    setFocusPolicy(Qt::TabFocus);
    setAttribute(Qt::WA_Hover);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    showText(*this, title);
}

QSize SettingsLink::sizeHint() const
{
    return fontMetrics().size(Qt::TextSingleLine, text()) + QSize(1, 4);
}

void SettingsLink::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    QFont shown = font();
    shown.setUnderline(underMouse() || hasFocus());
    painter.setFont(shown);
    painter.setPen(palette().color(isDown() ? QPalette::WindowText : QPalette::Link));
    painter.drawText(rect(), Qt::AlignCenter | Qt::TextSingleLine, text());
}

}
