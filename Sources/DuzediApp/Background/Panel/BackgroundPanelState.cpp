#include "Background/Panel/BackgroundPanelState.h"

#include <algorithm>

namespace duzedi {

const SavedBackgroundPreset *BackgroundPanelState::selectedPreset() const
{
    const auto found = std::find_if(savedPresets.begin(), savedPresets.end(),
                                    [this](const auto &preset) { return preset.id == selectedPresetID; });
    return found == savedPresets.end() ? nullptr : &*found;
}

}
