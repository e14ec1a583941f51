#include "Windows/DesktopEntry.h"

#include <QDirIterator>
#include <QFileInfo>
#include <QStandardPaths>
#include <QStringList>

#include <glib.h>
#include <xcb/xcb_icccm.h>

#include <memory>

namespace duzedi {

namespace {

/// The program's name first, then the window's role.
QStringList windowClasses(XWindow window)
{
    XConnection *x = XConnection::ofThisThread();
    xcb_icccm_get_wm_class_reply_t reply{};
    if (!x || !xcb_icccm_get_wm_class_reply(*x, xcb_icccm_get_wm_class(*x, window), &reply, nullptr))
        return {};
    QStringList names{QString::fromUtf8(reply.class_name), QString::fromUtf8(reply.instance_name)};
    xcb_icccm_get_wm_class_reply_wipe(&reply);
    names.removeIf([](const QString &name) { return name.isEmpty() || name.contains(u'/'); });
    return names;
}

/// Entries may say which windows are theirs, or be named after them: "org.gnome.Nautilus".
std::optional<QString> claimantOf(const QStringList &windowClasses)
{
    for (const QString &folder : QStandardPaths::standardLocations(QStandardPaths::ApplicationsLocation)) {
        for (QDirIterator it(folder, {QStringLiteral("*.desktop")}, QDir::Files); it.hasNext();) {
            const QString file = it.next();
            const QString id = QFileInfo(file).completeBaseName();
            const QString claimed = desktopEntryText(file, G_KEY_FILE_DESKTOP_KEY_STARTUP_WM_CLASS);
            if (windowClasses.contains(claimed, Qt::CaseInsensitive)
                || windowClasses.contains(id.section(u'.', -1), Qt::CaseInsensitive))
                return id;
        }
    }
    return std::nullopt;
}

}

std::optional<QString> desktopEntryOf(XWindow window)
{
    const QStringList names = windowClasses(window);
    for (const QString &name : names) {
        for (const QString &id : {name, name.toLower()}) {
            const QString file = id + QStringLiteral(".desktop");
            if (!QStandardPaths::locate(QStandardPaths::ApplicationsLocation, file).isEmpty())
                return id;
        }
    }
    return claimantOf(names);
}

QString desktopEntryText(const QString &file, const char *key)
{
    const std::unique_ptr<GKeyFile, decltype(&g_key_file_unref)> entry(g_key_file_new(), &g_key_file_unref);
    if (!g_key_file_load_from_file(entry.get(), file.toLocal8Bit().constData(), G_KEY_FILE_NONE, nullptr))
        return {};
    const std::unique_ptr<char, decltype(&g_free)> text(
        g_key_file_get_locale_string(entry.get(), G_KEY_FILE_DESKTOP_GROUP, key, nullptr, nullptr), &g_free);
    return QString::fromUtf8(text.get());
}

}
