#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// What the whole program is doing.
DUZEDI_TEXT_ENUM(AppViewState, idle, permissionRequired, selectingScreenshotRegion, capturingSuperScreenshot,
                 takingScreenshot, editingScreenshot, exportingScreenshot, selectingLongshotWindow, previewingLongshot,
                 capturingLongshot, pausedLongshot, finalizingLongshot, selectingGifRegion, selectingGifWindow,
                 recordingGif, pausedGif, finalizingGif, exportSuccess, exportFailure)

/// Whether something new may start. The end of the last export is no work in progress.
[[nodiscard]] constexpr bool countsAsIdle(AppViewState state)
{
    return state == AppViewState::idle || state == AppViewState::exportSuccess || state == AppViewState::exportFailure;
}

}
