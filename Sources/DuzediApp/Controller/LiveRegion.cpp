#include "Controller/LiveRegion.h"

#include "Controller/FlowHost.h"
#include "Controller/ScreenshotEditing.h"
#include "Shell/Texts/LocalizationStore.h"

namespace duzedi {

void selectLiveRegion(FlowHost &host, RegionRequests &regions, ScreenshotEditing &editing,
                      const LiveRegionRequest &request)
{
    if (host.activities().isRecording())
        return; // one at a time
    host.prepareCapture([=, &regions, &editing] {
        editing.setAside();
        SelectionOverlayConfiguration overlay;
        overlay.prompt = text(request.prompt);
        overlay.smartSnapEnabled = false;
        overlay.waitForCleanSnapshotBeforeConfirm = false;
        overlay.rememberedSelection = request.remembered;
        regions.begin({.state = request.state,
                       .hidesDesktopIcons = request.hidesDesktopIcons,
                       .overlay = overlay,
                       .selected =
                           [selected = request.selected](const SelectedRegion &region) {
                               SelectedRegion live = region;
                               live.selection.overlay.reset(); // it would cover the region
                               live.selection.screenSnapshotImage = {};
                               selected(live);
                           },
                       .cancelled = [&editing] { editing.showWindow(); }});
    });
}

}
