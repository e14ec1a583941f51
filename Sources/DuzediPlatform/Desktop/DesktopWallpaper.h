#pragma once

#include "Screen/ScreenSpace.h"

#include <QVariantMap>

namespace duzedi {

/// The file with the picture behind the desktop, as the desktop's settings name it: GNOME and its relatives, KDE, Xfce.
/// Empty where there is none or nobody can say. Asks other programs: not for the main thread.
[[nodiscard]] QString desktopWallpaperFile(const ScreenInfo &screen);

// What the desktops answer, as a file's path or address; empty where a screen shows no picture.

/// Of all properties of its desktop. Xfce has a picture for each workspace of each monitor.
[[nodiscard]] QString xfceWallpaper(const QVariantMap &properties, const QString &monitor, int workspace);
/// Of its screens: `[{"x": 0, "y": 0, "plugin": "org.kde.image", "image": ""}]`. Without an image, KDE shows its usual
/// one.
[[nodiscard]] QString kdeWallpaper(const QByteArray &screens, QPoint corner, const QString &usual);

/// The picture to show of what a desktop's setting names: a file, one of several sizes in a folder of KDE's, or the
/// first of a slide show of GNOME's.
[[nodiscard]] QString wallpaperPicture(const QString &pathOrUrl, QSize screen);

}
