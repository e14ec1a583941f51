#pragma once

#include "Controller/ScreenshotSelection.h"

namespace duzedi {

class ThumbnailCards;

/// Takes screenshots: the one that is edited, and the quick one that becomes a card.
class ScreenshotFlow {
public:
    ScreenshotFlow(FlowHost &host, SelectionOverlayCoordinator &overlay, DesktopVisibilityController &desktop,
                   ThumbnailCards &cards);

    void startFloatingScreenshot();

private:
    void keepAsCard(const CapturedScreenshot &shot);

    FlowHost &m_host;
    ThumbnailCards &m_cards;
    ScreenshotSelection m_selection;
};

}
