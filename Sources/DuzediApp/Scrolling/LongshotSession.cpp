#include "Scrolling/LongshotSession.h"

namespace duzedi {

QImage imageOf(const std::shared_ptr<const LongshotComposer> &picture)
{
    using Owner = std::shared_ptr<const LongshotComposer>;
    const PixelRows rows = picture->rows();
    return {reinterpret_cast<const uchar *>(rows.first),
            rows.width,
            rows.height,
            rows.stride * qsizetype(sizeof(std::uint32_t)),
            QImage::Format_RGB32,
            [](void *owner) { delete static_cast<Owner *>(owner); },
            new Owner(picture)};
}

}
