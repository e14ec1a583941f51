#include "Capture/WindowShadow.h"

#include "Glass/SoftShadow.h"

#include <QGuiApplication>
#include <QPainter>

namespace duzedi {

QImage withSoftShadow(const QImage &window)
{
    static const SoftShadow shadow{QColor(0, 0, 0, 110), 30, 10};

    const double scale = qGuiApp->devicePixelRatio();
    const QMargins margins = shadow.margins() * scale;
    QImage picture(window.size().grownBy(margins), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    const QPoint corner(margins.left(), margins.top());
    QPainter painter(&picture);
    painter.drawImage(corner, window);
    painter.scale(scale, scale);
    shadow.paintAround(painter, QRectF(QPointF(corner) / scale, QSizeF(window.size()) / scale), 0);
    return picture;
}

}
