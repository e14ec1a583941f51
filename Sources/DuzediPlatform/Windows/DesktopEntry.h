#pragma once

#include "X11/XConnection.h"

#include <QString>

#include <optional>

namespace duzedi {

/// The identifier of a window's program in the desktop's list of programs: "org.gnome.Nautilus". Nothing for one that
/// isn't in the list.
[[nodiscard]] std::optional<QString> desktopEntryOf(XWindow window);

/// What the list's file says under a key, in the user's language; empty when it says nothing.
[[nodiscard]] QString desktopEntryText(const QString &file, const char *key);

}
