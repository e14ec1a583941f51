#pragma once

#include <QString>

namespace duzedi {

/// What people call the program whose windows have this class, in their language. Programs of GNOME and KDE tell their
/// entry in the desktop's list of programs, beside the class or instead of it: "org.gnome.Nautilus" is "Files".
[[nodiscard]] QString programName(const QString &windowClass, const QString &entry);

}
