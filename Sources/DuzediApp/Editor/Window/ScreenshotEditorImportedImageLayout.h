#pragma once

#include "Geometry/Rect.h"

namespace duzedi::ScreenshotEditorImportedImageLayout {

/// Where an older picture is shown on the screen to annotate it: in the middle, whole, and never enlarged.
[[nodiscard]] Rect displayRect(Size imageSize, const Rect &screenFrame);

}
