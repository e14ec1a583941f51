#include "Controller/ScreenshotSelection.h"

#include "Capture/FrozenWindow.h"
#include "Controller/FlowHost.h"
#include "Imaging/SnapshotImageCropper.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QTimer>

namespace duzedi {

namespace {

SelectionOverlayConfiguration configuration(const AppPreferences &preferences, L10nKey prompt)
{
    SelectionOverlayConfiguration result;
    result.prompt = text(prompt);
    if (preferences.selectionAssistant.remembersLastSelection)
        result.rememberedSelection = preferences.lastScreenshotSelection;
    result.smartSnapEnabled = preferences.selectionAssistant.smartSnapEnabled;
    result.fullScreenSelectionHotkey = preferences.selectionFullScreenHotkey;
    return result;
}

/// The window as a whole, also where others cover it, and if possible as it was on the frozen screen.
ScreenCaptureService::Picture takeWindowPicture(const ScreenSelectionResult &selection)
{
    auto window = ScreenCaptureService::captureWindow(*selection.captureSource.windowID, false);
    const QRect place = selection.captureSource.inFullView;
    if (window && selection.screen.pixels.contains(place) && !selection.screenSnapshotImage.isNull())
        return frozenWindow(selection.screenSnapshotImage.copy(place.translated(-selection.screen.pixels.topLeft())),
                            *window);
    return window;
}

ScreenCaptureService::Picture takePicture(const ScreenCaptureService &service, const ScreenSelectionResult &selection)
{
    if (selection.captureSource.isWindow()) {
        if (auto window = takeWindowPicture(selection))
            return window;
    }
    if (selection.screenSnapshotImage.isNull())
        return service.capture(selection.rect, selection.screen, {});
    if (auto part =
            SnapshotImageCropper::crop(selection.screenSnapshotImage, selection.screen.exactFrame(), selection.rect))
        return *std::move(part);
    return tl::unexpected(ScreenCaptureError::invalidCrop);
}

}

ScreenshotSelection::ScreenshotSelection(FlowHost &host, RegionRequests &regions)
    : m_host(host)
    , m_regions(regions)
{
}

void ScreenshotSelection::begin(Outcome outcome, L10nKey prompt)
{
    m_regions.begin({.state = AppViewState::selectingScreenshotRegion,
                     .hidesDesktopIcons = m_host.preferences().autoHideDesktopIconsForScreenshot,
                     .overlay = configuration(m_host.preferences(), prompt),
                     .selected = [this, outcome](const SelectedRegion &region) { finish(region, outcome); },
                     .cancelled = outcome.cancelled});
}

void ScreenshotSelection::finish(const SelectedRegion &region, const Outcome &outcome)
{
    const Activity activity = m_host.activities().begin(AppViewState::takingScreenshot);
    const auto picture = takePicture(m_captureService, region.selection);
    if (!picture) {
        outcome.cancelled();
        m_host.showError(errorDescription(picture.error()));
        return;
    }
    outcome.captured({*picture, region.selection, region.source});
    // Afterwards, since writing takes its time.
    QTimer::singleShot(0, this, [this, selection = region.selection] { remember(selection); });
}

void ScreenshotSelection::remember(const ScreenSelectionResult &selection)
{
    if (!m_host.preferences().selectionAssistant.remembersLastSelection)
        return;
    m_host.rememberInPreferences([&](AppPreferences &preferences) {
        preferences.lastScreenshotSelection =
            RememberedSelectionArea{selection.screen.displayID, selection.rect.integral()};
    });
}

}
