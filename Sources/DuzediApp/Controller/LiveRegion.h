#pragma once

#include "Controller/RegionRequests.h"
#include "Shell/Texts/L10nKey.h"

namespace duzedi {

class ScreenshotEditing;

/// A part of the screen that goes on living: what happens there is captured for a while.
struct LiveRegionRequest {
    AppViewState state = AppViewState::idle; // of the program meanwhile
    L10nKey prompt;
    bool hidesDesktopIcons = false;
    std::optional<RememberedSelectionArea> remembered;
    std::function<void(const SelectedRegion &)> selected;
};

/// Lets the user select it, when a capture may begin. An open editor leaves the screen, and is back when the user
/// cancels.
void selectLiveRegion(FlowHost &host, RegionRequests &regions, ScreenshotEditing &editing,
                      const LiveRegionRequest &request);

}
