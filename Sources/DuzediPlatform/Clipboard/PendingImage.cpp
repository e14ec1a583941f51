#include "Clipboard/PendingImage.h"

#include "Imaging/PngEncoder.h"

namespace duzedi {

namespace {

const QString pngType = QStringLiteral("image/png");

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
        m_png = encodedPng(m_image);
    return m_png;
}

}
