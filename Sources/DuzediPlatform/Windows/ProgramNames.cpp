#include "Windows/ProgramNames.h"

#include "Windows/DesktopEntry.h"

#include <QHash>
#include <QStandardPaths>

#include <glib.h>

namespace duzedi {

namespace {

QString listedName(const QString &entry)
{
    const QString path =
        QStandardPaths::locate(QStandardPaths::ApplicationsLocation, entry + QStringLiteral(".desktop"));
    return path.isEmpty() ? QString() : desktopEntryText(path, G_KEY_FILE_DESKTOP_KEY_NAME);
}

}

QString programName(const QString &windowClass)
{
    if (windowClass.count(u'.') < 2 || windowClass.contains(u'/'))
        return windowClass;
    thread_local QHash<QString, QString> names;
    const auto known = names.constFind(windowClass);
    if (known != names.constEnd())
        return *known;
    const QString name = listedName(windowClass);
    return *names.insert(windowClass, name.isEmpty() ? windowClass : name);
}

}
