#pragma once

#include "Hotkeys/HotkeyConfiguration.h"
#include "Preferences/BehaviourChoices.h"
#include "Preferences/SelectionPreferences.h"

#include <QString>

#include <optional>

namespace duzedi {

/// What a region selection offers.
struct SelectionOverlayConfiguration {
    QString prompt;

    bool showsActionButtons = false;
    QString confirmTitle;
    QString cancelTitle;
    QString confirmSymbolName; // empty: the button shows its title
    QString cancelSymbolName;

    bool autoConfirmOnMouseUp = true; // else Return or the button confirms
    bool showsCrosshair = true;
    bool showsMagnifier = false;
    VisualAppearanceMode appearanceMode = VisualAppearanceMode::system;
    std::optional<RememberedSelectionArea> rememberedSelection; // offered at the start
    bool smartSnapEnabled = true; // offers the windows and rectangles under the pointer

    /// Never answers with a picture that may have the overlay in it, even if that takes longer.
    bool waitForCleanSnapshotBeforeConfirm = true;

    /// Selects the whole screen, as does a click in one of its corners; without it neither does.
    std::optional<HotkeyConfiguration> fullScreenSelectionHotkey;

    // The screen to cover, else the one with the pointer.
    QString preferredScreenAppName; // whose front window decides when the pointer is on no screen
    std::optional<Rect> preferredScreenFrame;
};

}
