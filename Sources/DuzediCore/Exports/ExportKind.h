#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// What an exported or kept file holds.
DUZEDI_TEXT_ENUM(ExportKind, screenshot, zivudev, longshot, gif, clipboardText, clipboardImage, videoMP4, videoMOV)

[[nodiscard]] constexpr bool isVideo(ExportKind kind)
{
    return kind == ExportKind::videoMP4 || kind == ExportKind::videoMOV;
}

}
