#include "Capture/ScreenCaptureError.h"

#include "Shell/Texts/LocalizationStore.h"

namespace duzedi {

QString errorDescription(ScreenCaptureError error)
{
    constexpr L10nKey keys[] = {L10nKey::errorMissingScreen, L10nKey::errorCaptureFailed, L10nKey::errorInvalidCrop};
    return text(keys[static_cast<std::size_t>(error)]);
}

}
