#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// What can be started from the status item's menus.
DUZEDI_TEXT_ENUM(StatusBarContextMenuAction, startScreenshot, startFloatingScreenshot, startTextRecognitionScreenshot,
                 startTranslateScreenshot, startSuperScreenshot, startLongshot, startGIFRegion, startGIFWindow,
                 stopActiveOperation, openMainMenu, openVisualLibrary, openDefaultDirectory, openSettings,
                 checkForUpdates, quit)

}
