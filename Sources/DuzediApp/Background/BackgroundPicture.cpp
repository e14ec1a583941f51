#include "Background/BackgroundPicture.h"

#include "Background/BackgroundFill.h"
#include "Geometry/UpwardSpace.h"
#include "Imaging/PictureEffects.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr double smallestChange = 0.001;

/// Without holes, which would become holes in the screenshot's background.
QImage opaque(const QImage &picture)
{
    if (!picture.hasAlphaChannel())
        return picture.convertToFormat(QImage::Format_RGB32);
    QImage result(picture.size(), QImage::Format_RGB32);
    result.fill(emptyBackgroundColor);
    QPainter(&result).drawImage(0, 0, picture);
    return result;
}

/// How often a picture can be halved before one misses anything.
int halvings(double scale)
{
    return scale < 1 ? static_cast<int>(std::log2(1 / scale)) : 0;
}

}

BackgroundPicture::BackgroundPicture(const QImage &picture)
    : m_reductions{opaque(picture)}
{
    m_reductions.front().setDevicePixelRatio(1);
}

Size BackgroundPicture::size() const
{
    const QMutexLocker lock(&m_mutex);
    return sizeOf(m_reductions.front().size());
}

const QImage &BackgroundPicture::reduced(int reduction) const
{
    while (static_cast<int>(m_reductions.size()) <= reduction) {
        const QSize half = m_reductions.back().size() / 2;
        if (half.isEmpty())
            break;
        m_reductions.push_back(resizedImage(m_reductions.back(), half));
    }
    return m_reductions.at(std::min<std::size_t>(static_cast<std::size_t>(reduction), m_reductions.size() - 1));
}

QImage BackgroundPicture::adjusted(double brightness, double blurRadius, double scale) const
{
    const QMutexLocker lock(&m_mutex);
    constexpr double softEnough = 2.5; // pixels: sharper pictures show how they were reduced
    const int reduction = std::max(halvings(scale), halvings(softEnough / std::max(blurRadius, softEnough)));
    const QImage &picture = reduced(reduction);
    const bool isBlurred = blurRadius > smallestChange;
    const bool isBrightened = std::abs(brightness - 1) > smallestChange;
    if (!isBlurred && !isBrightened)
        return picture;

    const Look look{reduction, brightness, blurRadius};
    if (const QImage *known = m_looks.object(look))
        return *known;
    QImage result = isBlurred ? blurredImage(picture, std::ldexp(blurRadius, -reduction)) : picture;
    if (isBrightened)
        result = brightenedImage(result, brightness - 1);
    if (result.isNull())
        return picture;
    m_looks.insert(look, new QImage(result));
    return result;
}

}
