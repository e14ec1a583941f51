#pragma once

#include <QString>

namespace duzedi {

/// The file with the picture behind the desktop, as the desktop's settings name it: GNOME and its relatives, KDE, Xfce.
/// Empty where there is none or nobody can say. Asks other programs: not for the main thread.
[[nodiscard]] QString desktopWallpaperFile(const QString &screenName);

/// The picture to show of what a desktop's setting names: a file, one of several in a folder of KDE's, or the first of
/// a slide show of GNOME's.
[[nodiscard]] QString wallpaperPicture(const QString &path);

}
