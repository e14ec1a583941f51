#pragma once

#include "Values/AppViewState.h"

namespace duzedi {

DUZEDI_TEXT_ENUM(StatusItemIconStyle, app, stop, busy)

enum class StatusItemClick { toggleMenu, closeMenu, stopActiveOperation };

[[nodiscard]] StatusItemIconStyle statusItemIconStyle(AppViewState state);
[[nodiscard]] StatusItemClick statusItemClick(AppViewState state);

}
