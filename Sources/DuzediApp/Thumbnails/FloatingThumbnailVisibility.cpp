#include "Thumbnails/FloatingThumbnailVisibility.h"

namespace duzedi {

bool hidesFloatingThumbnails(AppViewState state, const AppPreferences &preferences)
{
    switch (state) {
    case AppViewState::idle:
    case AppViewState::permissionRequired:
    case AppViewState::exportSuccess:
    case AppViewState::exportFailure:
        return false;
    case AppViewState::selectingScreenshotRegion:
    case AppViewState::capturingSuperScreenshot:
    case AppViewState::takingScreenshot:
        return preferences.hidesFloatingThumbnailDuringScreenshot;
    default:
        return true;
    }
}

}
