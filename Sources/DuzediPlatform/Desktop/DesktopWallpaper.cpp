#include "Desktop/DesktopWallpaper.h"

#include "Desktop/DesktopSettings.h"
#include "Imaging/PictureFile.h"
#include "Windows/CurrentWorkspace.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDir>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QSettings>
#include <QStandardPaths>
#include <QUrl>
#include <QXmlStreamReader>

#include <algorithm>
#include <cmath>
#include <tuple>
#include <vector>

namespace duzedi {

namespace {

/// KDE names files by their plain path behind "file://", others by a proper address.
QString localPath(const QString &pathOrUrl)
{
    const QLatin1String scheme("file://");
    if (!pathOrUrl.startsWith(scheme))
        return pathOrUrl;
    const QString plain = pathOrUrl.mid(scheme.size());
    return QFile::exists(plain) ? plain : QUrl(pathOrUrl).toLocalFile();
}

QString ofGnome()
{
    if (gsettingsText("org.gnome.desktop.background", "picture-options") == QLatin1String("none"))
        return {};
    const bool isDark = gsettingsText("org.gnome.desktop.interface", "color-scheme") == QLatin1String("prefer-dark");
    const QString dark = isDark ? gsettingsText("org.gnome.desktop.background", "picture-uri-dark") : QString();
    return dark.isEmpty() ? gsettingsText("org.gnome.desktop.background", "picture-uri") : dark;
}

QString ofXfce(const QString &monitor)
{
    const QDBusMessage reply = callXfceDesktop(QStringLiteral("GetAllProperties"), QStringLiteral("/backdrop"));
    return xfceWallpaper(qdbus_cast<QVariantMap>(reply.arguments().value(0)), monitor, currentWorkspace().value_or(0));
}

/// What KDE shows until the user chooses another one.
QString usualKdeWallpaper()
{
    QString look = QStringLiteral("org.kde.breeze.desktop");
    for (const QString &file : QStandardPaths::locateAll(QStandardPaths::GenericConfigLocation, "kdeglobals")) {
        const QVariant chosen = QSettings(file, QSettings::IniFormat).value(QStringLiteral("KDE/LookAndFeelPackage"));
        if (chosen.isValid()) {
            look = chosen.toString();
            break;
        }
    }
    const QString defaults = QStandardPaths::locate(
        QStandardPaths::GenericDataLocation, QStringLiteral("plasma/look-and-feel/%1/contents/defaults").arg(look));
    const QString name = QSettings(defaults, QSettings::IniFormat).value(QStringLiteral("Wallpaper/Image")).toString();
    return name.isEmpty()
        ? QString()
        : QStandardPaths::locate(QStandardPaths::GenericDataLocation, QStringLiteral("wallpapers/") + name,
                                 QStandardPaths::LocateDirectory);
}

/// Its settings file alone doesn't tell which of its many desktops can be seen.
QString ofKde(QPoint corner)
{
    constexpr auto script = R"(
        var screens = [];
        desktops().forEach(function(desktop) {
            if (desktop.screen < 0)
                return;
            var place = screenGeometry(desktop.screen);
            desktop.currentConfigGroup = ["Wallpaper", desktop.wallpaperPlugin, "General"];
            screens.push({x: place.x, y: place.y, plugin: desktop.wallpaperPlugin, image: desktop.readConfig("Image")});
        });
        print(JSON.stringify(screens));)";
    constexpr int answerMilliseconds = 1000;
    QDBusMessage question =
        QDBusMessage::createMethodCall(QStringLiteral("org.kde.plasmashell"), QStringLiteral("/PlasmaShell"),
                                       QStringLiteral("org.kde.PlasmaShell"), QStringLiteral("evaluateScript"));
    question << QString::fromLatin1(script);
    const QDBusMessage reply = QDBusConnection::sessionBus().call(question, QDBus::Block, answerMilliseconds);
    return kdeWallpaper(reply.arguments().value(0).toString().toUtf8(), corner, usualKdeWallpaper());
}

struct SizedPicture {
    QString path;
    QSize size;
};

/// Of the same picture in several sizes the one with the shape of the screen that is just large enough for it.
QString bestFitting(const std::vector<SizedPicture> &pictures, QSize screen)
{
    const auto misfit = [&](const SizedPicture &picture) {
        const auto shape = [](QSize size) {
            return std::log(std::max(size.width(), 1)) - std::log(std::max(size.height(), 1));
        };
        const int width = picture.size.width();
        const bool isSmall = width < screen.width();
        return std::tuple(std::lround(20 * std::abs(shape(picture.size) - shape(screen))), isSmall,
                          isSmall ? -width : width);
    };
    const auto best = std::min_element(pictures.begin(), pictures.end(),
                                       [&](const auto &a, const auto &b) { return misfit(a) < misfit(b); });
    return best == pictures.end() ? QString() : best->path;
}

QString pictureInFolder(const QString &folder, QSize screen)
{
    std::vector<SizedPicture> pictures;
    for (const QFileInfo &file : QDir(folder).entryInfoList(QDir::Files))
        pictures.push_back({file.filePath(), pictureSize(file.filePath())});
    return bestFitting(pictures, screen);
}

/// `<file>/a.jpg</file>`, or `<file><size width="1920" height="1080">/a.jpg</size> … </file>`.
QString firstSlide(const QString &path, QSize screen)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    QXmlStreamReader xml(&file);
    std::vector<SizedPicture> pictures;
    QSize size;
    while (!xml.atEnd()) {
        xml.readNext();
        const QString text = xml.text().trimmed().toString();
        if (xml.isStartElement())
            size = {xml.attributes().value("width").toInt(), xml.attributes().value("height").toInt()};
        else if (xml.isCharacters() && text.startsWith(u'/') && QFile::exists(text))
            pictures.push_back({text, size});
        else if (xml.isEndElement() && xml.name() == QLatin1String("file") && !pictures.empty())
            break;
    }
    return bestFitting(pictures, screen);
}

}

QString xfceWallpaper(const QVariantMap &properties, const QString &monitor, int workspace)
{
    const auto value = [&](const QString &key) { return properties.value(QStringLiteral("/backdrop/") + key); };
    if (value(QStringLiteral("single-workspace-mode")).toBool()
        || !value(QStringLiteral("single-workspace-mode")).isValid())
        workspace = value(QStringLiteral("single-workspace-number")).toInt();
    // A monitor or workspace that nobody has set up yet looks like the first.
    for (const QString &place :
         {QStringLiteral("screen0/monitor%1/workspace%2/").arg(monitor).arg(workspace),
          QStringLiteral("screen0/monitor%1/workspace0/").arg(monitor), QStringLiteral("screen0/monitor0/")}) {
        const QString image = value(place + QStringLiteral("last-image")).toString();
        const QVariant style = value(place + QStringLiteral("image-style"));
        if (!image.isEmpty())
            return style.isValid() && style.toInt() == 0 ? QString() : image;
    }
    return {};
}

QString kdeWallpaper(const QByteArray &screens, QPoint corner, const QString &usual)
{
    const QJsonArray all = QJsonDocument::fromJson(screens).array();
    QJsonValue shown = all.first();
    for (const auto &screen : all) {
        if (QPoint(screen[QLatin1String("x")].toInt(-1), screen[QLatin1String("y")].toInt(-1)) == corner)
            shown = screen;
    }
    const QString image = shown[QLatin1String("image")].toString();
    const bool isPicture =
        shown[QLatin1String("plugin")].toString(QStringLiteral("org.kde.image")) == QLatin1String("org.kde.image");
    return image.isEmpty() && isPicture ? usual : image;
}

QString wallpaperPicture(const QString &pathOrUrl, QSize screen)
{
    const QString path = localPath(pathOrUrl);
    if (path.endsWith(QLatin1String(".xml"), Qt::CaseInsensitive))
        return firstSlide(path, screen);
    return QFileInfo(path).isDir() ? pictureInFolder(path + QStringLiteral("/contents/images"), screen) : path;
}

QString desktopWallpaperFile(const ScreenInfo &screen)
{
    const QStringList desktops = qEnvironmentVariable("XDG_CURRENT_DESKTOP").toUpper().split(u':');
    const auto isAnyOf = [&](std::initializer_list<const char *> names) {
        return std::any_of(names.begin(), names.end(),
                           [&](const char *name) { return desktops.contains(QLatin1String(name)); });
    };
    QString named;
    if (isAnyOf({"XFCE"}))
        named = ofXfce(screen.name);
    else if (isAnyOf({"KDE"}))
        named = ofKde(screen.pixels.topLeft());
    else if (isAnyOf({"MATE"}))
        named = gsettingsText("org.mate.background", "picture-filename");
    else if (isAnyOf({"X-CINNAMON"}))
        named = gsettingsText("org.cinnamon.desktop.background", "picture-uri");
    else if (isAnyOf({"GNOME", "UNITY", "BUDGIE", "PANTHEON"}))
        named = ofGnome();
    return named.isEmpty() ? QString() : wallpaperPicture(named, screen.pixels.size());
}

}
