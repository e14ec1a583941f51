#pragma once

#include "Capture/DesktopVisibilityController.h"
#include "Controller/Activities.h"
#include "Memory/VisualMemoryItem.h"
#include "Selection/ScreenSelectionResult.h"
#include "Selection/SelectionOverlayConfiguration.h"

#include <QObject>

namespace duzedi {

class FlowHost;
class SelectionOverlayCoordinator;

/// A part of the screen that the user has selected. No picture is taken of it.
struct SelectedRegion {
    ScreenSelectionResult selection;
    VisualMemorySource source; // the program that was in use
    std::shared_ptr<const void> hiddenIcons; // those of the desktop stay away while somebody holds this
};

/// Lets the user select a part of the screen, as a flow wants it: one selection at a time.
class RegionRequests : public QObject {
public:
    RegionRequests(FlowHost &host, SelectionOverlayCoordinator &overlay, DesktopVisibilityController &desktop);
    ~RegionRequests() override;

    struct Request {
        AppViewState state = AppViewState::idle; // of the program meanwhile
        bool hidesDesktopIcons = false;
        /// The user's own preferences for all selections are filled in.
        SelectionOverlayConfiguration overlay;
        /// What the receiver begins takes over without a moment of idleness.
        std::function<void(const SelectedRegion &)> selected;
        std::function<void()> cancelled = [] {};
    };
    /// Ignored while another one is open.
    void begin(Request request);
    /// Until the region is handed over.
    void cancel();

private:
    struct Open;

    void openOverlay();
    [[nodiscard]] std::shared_ptr<const void> hideDesktopIcons();

    FlowHost &m_host;
    SelectionOverlayCoordinator &m_overlay;
    DesktopVisibilityController &m_desktop;
    std::shared_ptr<Open> m_open;
};

}
