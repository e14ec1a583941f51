#include "Scrolling/RegionWatch.h"

namespace duzedi {

PixelRows rowsOf(const QImage &picture)
{
    return {reinterpret_cast<const std::uint32_t *>(picture.constBits()), picture.width(), picture.height(),
            picture.bytesPerLine() / qsizetype(sizeof(std::uint32_t))};
}

RegionWatch::RegionWatch(const QRect &region)
    : m_changes(region)
    , m_grabber(region, 2)
{
}

RegionWatch::News RegionWatch::look()
{
    if (m_changes.take().isEmpty() && !m_picture.isNull())
        return News::none;
    auto picture = m_grabber.grab();
    if (!picture) {
        m_picture = {}; // so that the next look doesn't wait for something to be painted
        return News::failed;
    }
    m_picture = *std::move(picture);
    LongshotSample sample(rowsOf(m_picture));
    if (sample == m_sample)
        return News::none;
    m_sample = std::move(sample);
    return News::changed;
}

}
