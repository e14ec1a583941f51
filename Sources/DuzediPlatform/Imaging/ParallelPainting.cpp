#include "Imaging/ParallelPainting.h"

#include <QPainter>
#include <QThread>
#include <QtConcurrentMap>

#include <algorithm>
#include <vector>

namespace duzedi {

void paintInParallel(QImage &image, const std::function<void(QPainter &)> &paint)
{
    constexpr int widest = 16384;
    constexpr int lowest = 64;
    constexpr int highest = 4096;
    // More than threads, since not all tiles take the same time.
    const int height = std::clamp(image.height() / (3 * QThread::idealThreadCount()) + 1, lowest, highest);

    uchar *bits = image.bits();
    std::vector<QRect> tiles;
    for (int y = 0; y < image.height(); y += height) {
        for (int x = 0; x < image.width(); x += widest)
            tiles.push_back(QRect(x, y, widest, height) & image.rect());
    }
    QtConcurrent::blockingMap(tiles, [&](const QRect &tile) {
        uchar *corner = bits + tile.y() * image.bytesPerLine() + tile.x() * qsizetype{image.depth() / 8};
        QImage part(corner, tile.width(), tile.height(), image.bytesPerLine(), image.format());
        QPainter painter(&part);
        painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        painter.translate(-tile.topLeft());
        paint(painter);
    });
}

}
