#include "Glass/WindowShadow.h"

#include <QGuiApplication>
#include <QPainter>

namespace duzedi {

SoftShadow windowShadow(double scale)
{
    return {QColor(0, 0, 0, 110), 30 * scale, 10 * scale};
}

QImage withSoftShadow(const QImage &window)
{
    const SoftShadow shadow = windowShadow(qGuiApp->devicePixelRatio());
    const QMargins margins = shadow.margins();
    QImage picture(window.size().grownBy(margins), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    const QPoint corner(margins.left(), margins.top());
    QPainter painter(&picture);
    painter.drawImage(corner, window);
    shadow.paintAround(painter, QRectF(corner, window.size()), 0);
    return picture;
}

}
