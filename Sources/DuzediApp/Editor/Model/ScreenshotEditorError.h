#pragma once

#include "Shell/Texts/L10nKey.h"

namespace duzedi {

/// Why an annotated screenshot could not be handed over.
enum class ScreenshotEditorError { renderFailed, backgroundTooLarge, encodeUnavailable, encodeFailed };

[[nodiscard]] constexpr L10nKey descriptionKey(ScreenshotEditorError error)
{
    switch (error) {
    case ScreenshotEditorError::renderFailed:
        break;
    case ScreenshotEditorError::backgroundTooLarge:
        return L10nKey::errorEditorBackgroundTooLarge;
    case ScreenshotEditorError::encodeUnavailable:
        return L10nKey::errorEditorEncodeUnavailable;
    case ScreenshotEditorError::encodeFailed:
        return L10nKey::errorEditorEncodeFailed;
    }
    return L10nKey::errorEditorRenderFailed;
}

}
