#include "Capture/ScreenCaptureContext.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

struct Span {
    int start = 0;
    int end = 0;
};

std::optional<Span> wholePixels(double start, double end, int available)
{
    constexpr double noise = 1e-6; // 2134.0000000000005 is 2134
    const auto first = static_cast<int>(std::floor(start + noise));
    const auto last = static_cast<int>(std::ceil(end - noise));
    if (first < -1 || last > available + 1)
        return std::nullopt;
    const Span span{std::max(first, 0), std::min(last, available)};
    return span.end - span.start > 1 ? std::optional(span) : std::nullopt;
}

}

tl::expected<QRect, ScreenCaptureError> ScreenCaptureContext::crop(const Rect &rect, QSize picture) const
{
    const double scaleX = screen.scale * picture.width() / std::max(screen.pixels.width(), 1);
    const double scaleY = screen.scale * picture.height() / std::max(screen.pixels.height(), 1);
    const auto columns = wholePixels((rect.minX() - screen.frame.minX()) * scaleX,
                                     (rect.maxX() - screen.frame.minX()) * scaleX, picture.width());
    const auto rows = wholePixels((screen.frame.maxY() - rect.maxY()) * scaleY,
                                  (screen.frame.maxY() - rect.minY()) * scaleY, picture.height());
    if (!columns || !rows)
        return tl::unexpected(ScreenCaptureError::invalidCrop);
    return QRect(QPoint(columns->start, rows->start), QPoint(columns->end - 1, rows->end - 1));
}

}
