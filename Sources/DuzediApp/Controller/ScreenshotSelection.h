#pragma once

#include "Capture/ScreenCaptureService.h"
#include "Controller/RegionRequests.h"
#include "Shell/Texts/L10nKey.h"

namespace duzedi {

/// A part of the screen that the user selected.
struct CapturedScreenshot {
    QImage image;
    ScreenSelectionResult selection;
    VisualMemorySource source; // the program that was in use
};

/// Lets the user select a part of the screen for a screenshot, and takes its picture.
class ScreenshotSelection : public QObject {
public:
    ScreenshotSelection(FlowHost &host, RegionRequests &regions);

    struct Outcome {
        /// Called while the frozen screen is still in sight, so that a window which opens takes its place at once.
        std::function<void(const CapturedScreenshot &)> captured;
        std::function<void()> cancelled = [] {};
    };
    /// What the receiver begins takes over without a moment of idleness.
    void begin(Outcome outcome, L10nKey prompt = L10nKey::overlayPromptScreenshot);
    void cancel() { m_regions.cancel(); }

private:
    void finish(const SelectedRegion &region, const Outcome &outcome);
    void remember(const ScreenSelectionResult &selection);

    FlowHost &m_host;
    RegionRequests &m_regions;
    ScreenCaptureService m_captureService;
};

}
