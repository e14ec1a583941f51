#include "Menu/StatusItemIcon.h"

#include "Glass/SymbolImageResolver.h"
#include "Shell/Bundle/AppIconImage.h"

#include <QPainter>

namespace duzedi {

namespace {

/// A white sign on a coloured disc.
QIcon badge(const QString &sign, double signShare, const QColor &color)
{
    QIcon icon;
    for (const int size : {16, 22, 24, 32, 48, 64}) {
        QPixmap picture(size, size);
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(color);
        const QRectF rect(0, 0, size, size);
        painter.drawEllipse(rect.adjusted(0.5, 0.5, -0.5, -0.5));
        SymbolImageResolver::paint(painter, rect, sign, size * signShare, Qt::white);
        icon.addPixmap(picture);
    }
    return icon;
}

QIcon makeIcon(StatusItemIconStyle style)
{
    switch (style) {
    case StatusItemIconStyle::stop:
        return badge(QStringLiteral("stop.fill"), 0.62, QColor(226, 52, 48));
    case StatusItemIconStyle::busy:
        return badge(QStringLiteral("hourglass.circle"), 1, QColor(58, 110, 190));
    case StatusItemIconStyle::app:
        break;
    }
    const QIcon icon = AppIconImage::standard();
    return icon.isNull() ? badge(QStringLiteral("camera"), 0.66, QColor(58, 110, 190)) : icon;
}

}

QIcon statusItemIcon(StatusItemIconStyle style)
{
    static QIcon icons[3];
    QIcon &icon = icons[static_cast<int>(style)];
    if (icon.isNull())
        icon = makeIcon(style);
    return icon;
}

}
