#pragma once

#include "Capture/ScreenCaptureService.h"

namespace duzedi {

/// What a screen shows of a rectangle, from the first source that has them: the debug helper, the X server,
/// the desktop's screenshot service. Blocks for at most 8 s each.
[[nodiscard]] ScreenCaptureService::Picture takeScreenPicture(const Rect &rect, const ScreenCaptureContext &context);

}
