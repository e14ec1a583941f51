#include "Library/VisualMemoryImages.h"

#include "Memory/VisualMemoryItem.h"
#include "Threads/Background.h"

#include <QImageReader>
#include <QPointer>

namespace duzedi {

namespace {

constexpr qsizetype cacheLimit = 96 * 1024; // kilobytes

QImage readImage(const QString &path, QSize pixels)
{
    QImageReader reader(path);
    reader.setAutoTransform(true);
    // Rotated pictures have their sides the other way round in the file.
    const QSize box = reader.transformation() & QImageIOHandler::TransformationRotate90 ? pixels.transposed() : pixels;
    const QSize size = reader.size();
    if (size.width() > box.width() || size.height() > box.height())
        reader.setScaledSize(size.scaled(box, Qt::KeepAspectRatio).expandedTo({1, 1}));
    return reader.read();
}

}

VisualMemoryImages::VisualMemoryImages(QObject *parent)
    : QObject(parent)
    , m_images(cacheLimit)
{
}

void VisualMemoryImages::request(const VisualMemoryItem &item, QSize pixels, QObject *context, Done done)
{
    if (item.kind == ExportKind::clipboardText) {
        done({});
        return;
    }
    const QString path = item.thumbnailPath.value_or(item.url.toLocalFile());
    const QString key = QStringLiteral("%1 %2 %3").arg(pixels.width()).arg(pixels.height()).arg(path);
    if (const QImage *known = m_images.object(key)) {
        done(*known);
        return;
    }
    inBackground(
        context, [path, pixels] { return readImage(path, pixels); },
        [images = QPointer(this), key, done = std::move(done)](const QImage &image) {
            if (images && !image.isNull())
                images->m_images.insert(key, new QImage(image), image.sizeInBytes() / 1024 + 1);
            done(image);
        });
}

}
