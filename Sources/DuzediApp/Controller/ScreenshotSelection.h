#pragma once

#include "Capture/DesktopVisibilityController.h"
#include "Capture/ScreenCaptureService.h"
#include "Controller/Activities.h"
#include "Memory/VisualMemoryItem.h"
#include "Selection/ScreenSelectionResult.h"

#include <QObject>

namespace duzedi {

class FlowHost;
class SelectionOverlayCoordinator;

/// A part of the screen that the user selected.
struct CapturedScreenshot {
    QImage image;
    ScreenSelectionResult selection;
    VisualMemorySource source; // the program that was in use
};

/// Lets the user select a part of the screen for a screenshot, and takes its picture.
class ScreenshotSelection : public QObject {
public:
    ScreenshotSelection(FlowHost &host, SelectionOverlayCoordinator &overlay, DesktopVisibilityController &desktop);
    ~ScreenshotSelection() override;

    struct Outcome {
        /// Called while the frozen screen is still in sight, so that a window which opens takes its place at once.
        std::function<void(const CapturedScreenshot &)> captured;
        std::function<void()> cancelled = [] {};
    };
    /// What the receiver begins takes over without a moment of idleness.
    void begin(Outcome outcome);
    void cancel();

private:
    void open();
    void finish(const ScreenSelectionResult &selection);
    struct Ended;
    [[nodiscard]] Ended end();
    void remember(const ScreenSelectionResult &selection);
    void hideDesktopIcons();
    void showDesktopIcons();

    FlowHost &m_host;
    SelectionOverlayCoordinator &m_overlay;
    DesktopVisibilityController &m_desktop;
    ScreenCaptureService m_captureService;
    std::optional<Outcome> m_outcome; // while a selection is open, or about to open
    Activity m_activity;
    int m_number = 0; // of the newest selection
    VisualMemorySource m_source;
    std::vector<DesktopVisibilityController::SessionToken> m_hiddenIcons;
};

}
