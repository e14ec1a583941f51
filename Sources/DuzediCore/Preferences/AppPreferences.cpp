#include "Preferences/AppPreferences.h"

#include <QDir>
#include <QFile>
#include <QStandardPaths>

#include <pwd.h>

#include <array>

namespace duzedi {

namespace {

/// Empty for a user who doesn't exist.
QString homeFolder(const QString &user)
{
    if (user.isEmpty())
        return QDir::homePath();
    std::array<char, 16384> buffer{};
    passwd entry{};
    passwd *found = nullptr;
    getpwnam_r(QFile::encodeName(user).constData(), &entry, buffer.data(), buffer.size(), &found);
    return found ? QFile::decodeName(found->pw_dir) : QString();
}

QString withHomeFolder(const QString &path)
{
    if (!path.startsWith(QLatin1Char('~')))
        return path;
    const QString user = path.section(QLatin1Char('/'), 0, 0).mid(1);
    const QString home = homeFolder(user);
    return home.isEmpty() ? path : home + path.mid(1 + user.size());
}

}

QString defaultExportDirectory()
{
    static const QString directory =
        QStandardPaths::writableLocation(QStandardPaths::PicturesLocation) + QStringLiteral("/Ruzidizo");
    return directory;
}

QString AppPreferences::exportDirectoryPath() const
{
    const QString path = withHomeFolder(exportDirectory);
    // A relative path would mean the folder that the program happened to be started in.
    return QDir::isAbsolutePath(path) ? path : defaultExportDirectory();
}

}
