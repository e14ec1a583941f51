#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// What the whole program is doing.
DUZEDI_TEXT_ENUM(AppViewState, idle, permissionRequired, selectingScreenshotRegion, capturingSuperScreenshot,
                 takingScreenshot, editingScreenshot, exportingScreenshot, selectingLongshotWindow, previewingLongshot,
                 capturingLongshot, pausedLongshot, finalizingLongshot, selectingGifRegion, selectingGifWindow,
                 recordingGif, pausedGif, finalizingGif, exportSuccess, exportFailure)

}
