#include "Controller/ScreenshotSelection.h"

#include "Capture/FrozenWindow.h"
#include "Controller/FlowHost.h"
#include "Imaging/SnapshotImageCropper.h"
#include "Library/VisualMemorySourceCollector.h"
#include "Preferences/AppPreferences.h"
#include "Selection/SelectionOverlayCoordinator.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QTimer>

namespace duzedi {

namespace {

SelectionOverlayConfiguration configuration(const AppPreferences &preferences)
{
    const SelectionAssistantPreferences &assistant = preferences.selectionAssistant;
    SelectionOverlayConfiguration result;
    result.prompt = text(L10nKey::overlayPromptScreenshot);
    result.showsCrosshair = assistant.showsCrosshair;
    result.showsMagnifier = assistant.showsMagnifier;
    result.appearanceMode = preferences.visualAppearanceMode;
    if (assistant.remembersLastSelection)
        result.rememberedSelection = preferences.lastScreenshotSelection;
    result.smartSnapEnabled = assistant.smartSnapEnabled;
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

/// The activity lasts until the receiver has taken over.
struct ScreenshotSelection::Ended : Outcome {
    Activity activity;
};

ScreenshotSelection::ScreenshotSelection(FlowHost &host, SelectionOverlayCoordinator &overlay,
                                         DesktopVisibilityController &desktop)
    : m_host(host)
    , m_overlay(overlay)
    , m_desktop(desktop)
{
}

ScreenshotSelection::~ScreenshotSelection() = default;

void ScreenshotSelection::begin(Outcome outcome)
{
    if (m_outcome) {
        RuntimeLogger::log(QStringLiteral("screenshot start ignored reason=activeSelection"));
        return;
    }
    m_outcome = std::move(outcome);
    m_source = VisualMemorySourceCollector::currentSource();
    m_activity = m_host.activities().begin(AppViewState::selectingScreenshotRegion);
    hideDesktopIcons();
    if (m_outcome) // else cancelled while the desktop repainted
        open();
}

void ScreenshotSelection::open()
{
    m_overlay.beginSelection(
        configuration(m_host.preferences()),
        [this, number = ++m_number](const ScreenSelectionResult &selection) {
            if (m_outcome && number == m_number) // else cancelled while its picture was taken
                finish(selection);
        },
        [this] {
            RuntimeLogger::log(QStringLiteral("screenshot selection cancelled"));
            end().cancelled();
        });
}

void ScreenshotSelection::cancel()
{
    if (!m_outcome)
        return;
    m_overlay.closeActiveSelection(QStringLiteral("screenshot selection cancelled reason=hotkey"));
    end().cancelled();
}

void ScreenshotSelection::finish(const ScreenSelectionResult &selection)
{
    m_activity = m_host.activities().begin(AppViewState::takingScreenshot);
    const auto picture = takePicture(m_captureService, selection);
    if (!picture) {
        end().cancelled();
        m_host.showError(errorDescription(picture.error()));
        return;
    }
    end().captured({*picture, selection, VisualMemorySourceCollector::sourceForSelection(selection, m_source)});
    // Afterwards, since writing takes its time.
    QTimer::singleShot(0, this, [this, selection] { remember(selection); });
}

ScreenshotSelection::Ended ScreenshotSelection::end()
{
    QTimer::singleShot(0, this, [this] { showDesktopIcons(); });
    return {*std::exchange(m_outcome, std::nullopt), std::exchange(m_activity, {})};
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

/// Lets the desktop repaint, and handles events meanwhile: the user may cancel and begin anew before it returns.
void ScreenshotSelection::hideDesktopIcons()
{
    if (m_host.preferences().autoHideDesktopIconsForScreenshot)
        m_hiddenIcons.push_back(m_desktop.beginAutomaticHide());
}

void ScreenshotSelection::showDesktopIcons()
{
    if (m_outcome) // the next selection has begun, and needs them hidden
        return;
    for (const auto &token : std::exchange(m_hiddenIcons, {}))
        m_desktop.endAutomaticHide(token);
}

}
