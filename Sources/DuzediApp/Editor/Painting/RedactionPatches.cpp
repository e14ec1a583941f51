#include "Editor/Painting/RedactionPatches.h"

#include "Imaging/HiddenContent.h"
#include "Screen/ImageSpace.h"

namespace duzedi {

namespace {

// In points, since they have to be coarse beside the letters of a screen.
constexpr double blurRadius = 12;
constexpr double mosaicCellSide = 12;

QImage plainPatch()
{
    QImage plain(1, 1, QImage::Format_RGB32);
    plain.fill(Qt::darkGray);
    return plain;
}

}

QImage RedactionPatches::patch(const QImage &image, const Rect &part, RedactionMode mode, double pictureScale)
{
    const QRect pixels = imageSpace(image).down(part).toRect();
    const Key key{image.cacheKey(), pixels, mode, pictureScale};
    if (const QImage *known = m_patches.object(key))
        return *known;
    const QImage patch = mode == RedactionMode::blur
        ? blurredPatch(image, pixels, blurRadius * pictureScale)
        : mosaicPatch(image, pixels, qRound(mosaicCellSide * pictureScale));
    if (patch.isNull())
        return plainPatch();
    m_patches.insert(key, new QImage(patch), std::max<qsizetype>(1, patch.sizeInBytes() / 1024));
    return patch;
}

}
