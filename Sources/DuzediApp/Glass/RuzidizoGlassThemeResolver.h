#pragma once

#include "Glass/RuzidizoGlassTheme.h"
#include "Preferences/BehaviourChoices.h"

namespace duzedi::RuzidizoGlassThemeResolver {

[[nodiscard]] const RuzidizoGlassTheme &theme(ColorScheme scheme);

/// The theme for the user's preference; `system` takes the scheme of the surroundings.
[[nodiscard]] const RuzidizoGlassTheme &theme(VisualAppearanceMode appearanceMode, ColorScheme environmentScheme);

}
