#pragma once

#include "Background/BackgroundComposition.h"

#include <optional>

namespace duzedi {

// One-click arrangements for the picture of a window.

DUZEDI_TEXT_ENUM(BackgroundWindowQuickMode, clean, elevated, showcase)
DUZEDI_TEXT_ENUM(WindowPresentationMode, transparent, solid, wallpaper)

[[nodiscard]] BackgroundComposition applied(BackgroundWindowQuickMode mode, BackgroundComposition composition,
                                            Size contentSize);
[[nodiscard]] BackgroundComposition applied(WindowPresentationMode mode, BackgroundComposition composition);

/// The quick mode that a composition looks like.
[[nodiscard]] std::optional<BackgroundWindowQuickMode>
inferredWindowQuickMode(const BackgroundComposition &composition);
/// By its source alone.
[[nodiscard]] std::optional<WindowPresentationMode> windowPresentationMode(const BackgroundComposition &composition);

}
