#pragma once

#include "Values/AppViewState.h"

namespace duzedi {

DUZEDI_TEXT_ENUM(StatusItemIconStyle, app, stop, busy)

enum class StatusItemClick { toggleMenu, closeMenu, stopActiveOperation };

/// A recording that has a control bar of its own leaves the icon as it is.
[[nodiscard]] StatusItemIconStyle statusItemIconStyle(AppViewState state, bool usesSystemVideoRecordingControl);
[[nodiscard]] StatusItemClick statusItemClick(AppViewState state);

}
