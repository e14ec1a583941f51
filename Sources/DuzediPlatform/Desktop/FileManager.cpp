#include "Desktop/FileManager.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDesktopServices>
#include <QDir>
#include <QFileInfo>
#include <QUrl>

#include <gio/gio.h>

namespace duzedi {

namespace {

/// A folder itself, else the nearest one around it that is still there.
QUrl existingFolder(const QUrl &url)
{
    QString path = url.toLocalFile();
    while (!QFileInfo(path).isDir() && path != QDir::rootPath())
        path = QFileInfo(path).path();
    return QUrl::fromLocalFile(path);
}

std::function<void(const QUrl &)> &missingFileManagerHandler()
{
    static std::function<void(const QUrl &)> handler;
    return handler;
}

/// Else the desktop's opener finds nothing to start, and doesn't say so.
bool hasProgramForFolders()
{
    GAppInfo *program = g_app_info_get_default_for_type("inode/directory", false);
    if (program)
        g_object_unref(program);
    return program != nullptr;
}

}

void revealInFileManager(const QUrl &url)
{
    QDBusMessage call = QDBusMessage::createMethodCall(
        QStringLiteral("org.freedesktop.FileManager1"), QStringLiteral("/org/freedesktop/FileManager1"),
        QStringLiteral("org.freedesktop.FileManager1"), QStringLiteral("ShowItems"));
    call.setArguments({QStringList{url.toString(QUrl::FullyEncoded)}, QString()});
    auto *watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call), qApp);
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, url] {
        watcher->deleteLater();
        if (!watcher->isError())
            return;
        if (hasProgramForFolders())
            QDesktopServices::openUrl(existingFolder(url));
        else if (missingFileManagerHandler())
            missingFileManagerHandler()(url);
    });
}

void setMissingFileManagerHandler(std::function<void(const QUrl &)> handler)
{
    missingFileManagerHandler() = std::move(handler);
}

}
