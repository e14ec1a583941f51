#include "Library/VisualMemoryImages.h"

#include "Media/FilePicture.h"
#include "Memory/VisualMemoryItem.h"
#include "Threads/Background.h"

#include <QPointer>

namespace duzedi {

namespace {

constexpr qsizetype cacheLimit = 96 * 1024; // kilobytes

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
        context, [path, pixels] { return filePicture(path, pixels); },
        [images = QPointer(this), key, done = std::move(done)](const QImage &image) {
            if (images && !image.isNull())
                images->m_images.insert(key, new QImage(image), image.sizeInBytes() / 1024 + 1);
            done(image);
        });
}

}
