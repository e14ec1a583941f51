#include "SamplePicture.h"

#include "Glass/GlassFont.h"

#include <QPainter>

QImage samplePicture(QSize size, bool isDark)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(isDark ? QColor(0x1E, 0x1F, 0x26) : QColor(Qt::white));
    QPainter painter(&image);
    painter.fillRect(0, 0, 190, image.height(), isDark ? QColor(0x17, 0x18, 0x1D) : QColor(0xF3, 0xF4, 0xF7));
    painter.fillRect(0, 0, image.width(), 40, isDark ? QColor(0x2A, 0x2C, 0x35) : QColor(0xE6, 0xE8, 0xEE));
    painter.setPen(isDark ? QColor(0xB9, 0xBE, 0xCB) : QColor(0x33, 0x36, 0x40));
    painter.setFont(duzedi::glassFont(13));
    const QString words = QStringLiteral("The quick report of the quarter shows that account 4711-0815 grew by 12 %, "
                                         "while all others stayed as they were before the change of rates.");
    for (int y = 64; y < image.height(); y += 22) {
        painter.drawText(16, y, QStringLiteral("Folder %1").arg(y / 22));
        painter.drawText(212, y, words.mid(y % 9) + words);
    }
    return image;
}
