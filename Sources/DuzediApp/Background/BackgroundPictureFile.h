#pragma once

#include "Background/BackgroundComposition.h"
#include "Screen/ScreenSpace.h"

#include <memory>

namespace duzedi {

class BackgroundPicture;

/// The picture of a source that is one: the user's file, or what lies behind the desktop of a screen. Null for other
/// sources, and when it can't be read. Takes its time: not for the main thread.
[[nodiscard]] std::shared_ptr<const BackgroundPicture> readBackgroundPicture(const BackgroundSource &source,
                                                                             const ScreenInfo &screen);

}
