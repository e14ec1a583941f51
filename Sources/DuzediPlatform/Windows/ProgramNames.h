#pragma once

#include <QString>

namespace duzedi {

/// What people call the program whose windows have this class. GNOME's programs give their identifier in the desktop's
/// list of programs there: "org.gnome.Nautilus" is "Files".
[[nodiscard]] QString programName(const QString &windowClass);

}
