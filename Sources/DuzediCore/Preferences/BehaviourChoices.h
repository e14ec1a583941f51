#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// The screen corner of the floating thumbnail cards.
DUZEDI_TEXT_ENUM(FloatingThumbnailPosition, topLeft, topRight, bottomLeft, bottomRight)

/// What a double click does on a pinned picture or text.
DUZEDI_TEXT_ENUM(PinnedMouseDoubleClickAction, none, close, copyAndClose)

DUZEDI_TEXT_ENUM(VisualAppearanceMode, system, light, dark)

DUZEDI_TEXT_ENUM(QuickActionType, screenshot, longshot, gifRegion, gifWindow)

}
