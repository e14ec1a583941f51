#pragma once

#include <QImage>
#include <QString>
#include <QStringList>

#include <vector>

namespace duzedi {

/// A picture that came with the desktop.
struct SystemWallpaper {
    QString path;
    QString name;
    QImage thumbnail;
};

/// The pictures that desktops offer as wallpapers. All of it takes its time: not for the main thread.
namespace SystemWallpaperCatalog {

/// Where desktops keep theirs, and users their own.
[[nodiscard]] QStringList folders();

/// `current` first, then those that fill a screen: wide ones before tall ones, each by name. Smaller ones only where
/// there is nothing else.
[[nodiscard]] std::vector<SystemWallpaper> wallpapers(const QString &current, const QStringList &folders, int limit);

}

}
