#include "Shell/Bundle/AppIconImage.h"

#include "Shell/Bundle/AppBundle.h"

#include <QPainter>
#include <QSvgRenderer>

namespace duzedi {

QIcon AppIconImage::standard()
{
    QSvgRenderer drawing;
    if (const auto file = AppBundle::main().resource(QStringLiteral("AppIcon.svg")); !file || !drawing.load(*file))
        return {};
    // Windows hand their icon over as pictures: these sizes are what panels and switchers ask for.
    QIcon icon;
    for (const int size : {16, 24, 32, 48, 64, 128, 256}) {
        QPixmap picture(size, size);
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        drawing.render(&painter);
        icon.addPixmap(picture);
    }
    return icon;
}

}
