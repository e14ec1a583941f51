#pragma once

#include "Controller/ScreenshotSelection.h"

namespace duzedi {

class ScreenshotEditing;
class ThumbnailCards;

/// Takes screenshots: the one that is edited, and the quick one that becomes a card.
class ScreenshotFlow {
public:
    ScreenshotFlow(FlowHost &host, SelectionOverlayCoordinator &overlay, DesktopVisibilityController &desktop,
                   ScreenshotEditing &editing, ThumbnailCards &cards);

    /// Also ends a selection that is open, and starts nothing while another screenshot must not be disturbed.
    void handleHotkey();
    /// An open editor waits until the new picture is taken.
    void startScreenshot();
    void startFloatingScreenshot();

private:
    void keepAsCard(const CapturedScreenshot &shot);

    FlowHost &m_host;
    ScreenshotEditing &m_editing;
    ThumbnailCards &m_cards;
    ScreenshotSelection m_selection;
};

}
