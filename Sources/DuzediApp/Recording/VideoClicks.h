#pragma once

#include "Capture/MouseTrackingService.h"
#include "Media/MovieWriter.h"

namespace duzedi {

/// The rings around clicks in a movie of `size` pixels that shows `region`, as they are at `now`.
[[nodiscard]] std::vector<MoviePaint> paintsOfClicks(const std::vector<ClickRipple> &clicks, const Rect &region,
                                                     QSize size, Date now);

}
