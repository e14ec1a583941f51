#pragma once

#include "Controller/ProgramActions.h"
#include "Controller/ScreenshotSelection.h"
#include "Editor/Model/Interaction.h"

namespace duzedi {

class ScreenshotEditing;
class ThumbnailCards;

/// Takes screenshots: the one that is edited, and the quick one that becomes a card.
class ScreenshotFlow {
public:
    ScreenshotFlow(FlowHost &host, RegionRequests &regions, ScreenshotEditing &editing, ThumbnailCards &cards);

    [[nodiscard]] ProgramActions actions();
    /// An open editor waits until the new picture is taken.
    void startScreenshot(ScreenshotEditorInitialInteractionMode mode = ScreenshotEditorInitialInteractionMode::normal);

private:
    /// Also ends a selection that is open, and starts nothing while another screenshot must not be disturbed.
    void handleHotkey();
    void startFloatingScreenshot();
    void keepAsCard(const CapturedScreenshot &shot);

    FlowHost &m_host;
    ScreenshotEditing &m_editing;
    ThumbnailCards &m_cards;
    ScreenshotSelection m_selection;
};

}
