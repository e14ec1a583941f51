#pragma once

#include "Preferences/AppPreferences.h"
#include "Values/AppViewState.h"

namespace duzedi {

/// Whether the cards are out of sight in a state of the program.
[[nodiscard]] bool hidesFloatingThumbnails(AppViewState state, const AppPreferences &preferences);

}
