#include "Clipboard/PendingImage.h"

#include <QBuffer>
#include <QImageWriter>

namespace duzedi {

namespace {

const QString pngType = QStringLiteral("image/png");

// Compresses lightly: whoever pastes waits for it, and nobody keeps the result.
constexpr int fastPngQuality = 80;

QByteArray encoded(const QImage &image)
{
    QByteArray png;
    QBuffer buffer(&png);
    QImageWriter writer(&buffer, "png");
    writer.setQuality(fastPngQuality);
    writer.write(image);
    return png;
}

}

QStringList PendingImage::formats() const
{
    return {pngType};
}

bool PendingImage::hasFormat(const QString &format) const
{
    return format == pngType;
}

QVariant PendingImage::retrieveData(const QString &format, QMetaType) const
{
    if (format == QLatin1String("application/x-qt-image"))
        return m_image;
    if (format != pngType)
        return {};
    if (m_png.isEmpty())
        m_png = encoded(m_image);
    return m_png;
}

}
