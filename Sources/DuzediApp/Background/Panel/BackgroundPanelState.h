#pragma once

#include "Background/BackgroundSuggestions.h"

#include <vector>

namespace duzedi {

/// Everything that the background panel shows.
struct BackgroundPanelState {
    BackgroundComposition composition; // without a background, what the first change begins with
    bool isApplied = false;
    BackgroundSubject subject;
    std::vector<SavedBackgroundPreset> savedPresets;
    std::optional<QString> selectedPresetID; // when the composition is still the one saved under it
    std::optional<QString> defaultPresetID;

    [[nodiscard]] bool isWindowCapture() const { return subject.context == CaptureContext::window; }
    [[nodiscard]] const SavedBackgroundPreset *selectedPreset() const;

    bool operator==(const BackgroundPanelState &) const = default;
};

}
