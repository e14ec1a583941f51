#pragma once

#include "Menu/StatusItemBehavior.h"

#include <QIcon>

namespace duzedi {

/// The icon for the panel. Nobody tells which colour the panel has, so each can be read on any.
[[nodiscard]] QIcon statusItemIcon(StatusItemIconStyle style);

}
