#include "Menu/StatusItemBehavior.h"

namespace duzedi {

namespace {

using Icon = StatusItemIconStyle;
using Click = StatusItemClick;

struct Behavior {
    Icon icon;
    Click click;
};

Behavior behavior(AppViewState state)
{
    switch (state) {
    case AppViewState::idle:
    case AppViewState::permissionRequired:
    case AppViewState::exportingScreenshot:
    case AppViewState::exportSuccess:
    case AppViewState::exportFailure:
        return {Icon::app, Click::toggleMenu};
    case AppViewState::selectingScreenshotRegion:
    case AppViewState::takingScreenshot:
    case AppViewState::editingScreenshot:
    case AppViewState::selectingLongshotWindow:
    case AppViewState::previewingLongshot:
    case AppViewState::selectingGifRegion:
    case AppViewState::selectingGifWindow:
        return {Icon::app, Click::closeMenu};
    case AppViewState::capturingSuperScreenshot:
    case AppViewState::finalizingLongshot:
    case AppViewState::finalizingGif:
        return {Icon::busy, Click::closeMenu};
    case AppViewState::capturingLongshot:
    case AppViewState::pausedLongshot:
    case AppViewState::recordingGif:
    case AppViewState::pausedGif:
        return {Icon::stop, Click::stopActiveOperation};
    }
    return {Icon::app, Click::toggleMenu};
}

}

StatusItemIconStyle statusItemIconStyle(AppViewState state)
{
    return behavior(state).icon;
}

StatusItemClick statusItemClick(AppViewState state)
{
    return behavior(state).click;
}

}
