#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

DUZEDI_TEXT_ENUM(ScreenCaptureError, missingScreen, captureFailed, invalidCrop)

/// For the user, in the program's language.
[[nodiscard]] QString errorDescription(ScreenCaptureError error);

}
