#include "Desktop/DesktopWallpaper.h"

#include "Desktop/DesktopSettings.h"

#include <QDBusArgument>
#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QUrl>

#include <algorithm>

namespace duzedi {

namespace {

QString localPath(const QString &pathOrUrl)
{
    return pathOrUrl.startsWith(QLatin1String("file:")) ? QUrl(pathOrUrl).toLocalFile() : pathOrUrl;
}

QString ofGnome()
{
    const bool isDark = gsettingsText("org.gnome.desktop.interface", "color-scheme") == QLatin1String("prefer-dark");
    const QString dark = isDark ? gsettingsText("org.gnome.desktop.background", "picture-uri-dark") : QString();
    return dark.isEmpty() ? gsettingsText("org.gnome.desktop.background", "picture-uri") : dark;
}

/// Xfce has a picture for each workspace of each monitor.
QString ofXfce(const QString &screenName)
{
    const QDBusMessage reply = callXfceDesktop(QStringLiteral("GetAllProperties"), QStringLiteral("/backdrop/screen0"));
    const auto properties = qdbus_cast<QVariantMap>(reply.arguments().value(0));
    QString found;
    for (auto property = properties.begin(); property != properties.end(); ++property) {
        if (!property.key().endsWith(QLatin1String("/last-image")))
            continue;
        const bool isOfScreen = property.key().contains(QStringLiteral("/monitor%1/").arg(screenName));
        if (isOfScreen || found.isEmpty())
            found = property.value().toString();
        if (isOfScreen)
            break;
    }
    return found;
}

QString ofKde()
{
    QFile file(QStandardPaths::locate(QStandardPaths::GenericConfigLocation,
                                      QStringLiteral("plasma-org.kde.plasma.desktop-appletsrc")));
    if (!file.open(QIODevice::ReadOnly | QIODevice::Text))
        return {};
    static const QRegularExpression image(
        QStringLiteral(R"(\[Wallpaper\]\[org\.kde\.image\]\[General\]\n(?:[^\[\n].*\n|\n)*?Image=(.+))"));
    return image.match(QString::fromUtf8(file.readAll())).captured(1).trimmed();
}

/// Of the same picture in several sizes.
QString largestFile(const QString &folder)
{
    QString largest;
    qint64 size = 0;
    QDirIterator files(folder, QDir::Files);
    while (files.hasNext()) {
        files.next();
        if (files.fileInfo().size() > size) {
            size = files.fileInfo().size();
            largest = files.filePath();
        }
    }
    return largest;
}

QString firstSlide(const QString &path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    constexpr qint64 longest = 100'000;
    static const QRegularExpression slide(QStringLiteral(R"(>\s*(/[^<]+?)\s*<)"));
    const QString text = QString::fromUtf8(file.read(longest));
    for (auto matches = slide.globalMatch(text); matches.hasNext();) {
        const QString picture = matches.next().captured(1);
        if (QFile::exists(picture))
            return picture;
    }
    return {};
}

}

QString wallpaperPicture(const QString &path)
{
    if (path.endsWith(QLatin1String(".xml"), Qt::CaseInsensitive))
        return firstSlide(path);
    return QFileInfo(path).isDir() ? largestFile(path + QStringLiteral("/contents/images")) : path;
}

QString desktopWallpaperFile(const QString &screenName)
{
    const QStringList desktops = qEnvironmentVariable("XDG_CURRENT_DESKTOP").toUpper().split(u':');
    QString named;
    if (desktops.contains(u"XFCE"))
        named = ofXfce(screenName);
    else if (desktops.contains(u"KDE"))
        named = ofKde();
    else if (desktops.contains(u"MATE"))
        named = gsettingsText("org.mate.background", "picture-filename");
    else if (desktops.contains(u"X-CINNAMON"))
        named = gsettingsText("org.cinnamon.desktop.background", "picture-uri");
    else if (!desktops.join(QString()).isEmpty())
        named = ofGnome();
    return named.isEmpty() ? QString() : wallpaperPicture(localPath(named));
}

}
