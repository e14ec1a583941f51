#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// In the order in which the header shows them.
DUZEDI_TEXT_ENUM(SettingsCategory, overview, capture, shortcuts, files, about)

/// In the order in which a search lists them.
DUZEDI_TEXT_ENUM(SettingsCardKind, language, appearance, permissions, updates, selection, captureExperience,
                 floatingThumbnail, longshot, gif, hotkeys, pinnedMouse, exportFolder, logs, visualMemoryRetention,
                 about)

}
