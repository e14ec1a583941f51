#include "Windows/ProgramNames.h"

#include "Windows/DesktopEntry.h"

#include <QHash>
#include <QStandardPaths>

#include <glib.h>

namespace duzedi {

namespace {

/// Empty for one that isn't in the list.
QString listedName(const QString &entry)
{
    if (entry.isEmpty() || entry.contains(u'/'))
        return {};
    thread_local QHash<QString, QString> names;
    const auto known = names.constFind(entry);
    if (known != names.constEnd())
        return *known;
    const QString path =
        QStandardPaths::locate(QStandardPaths::ApplicationsLocation, entry + QStringLiteral(".desktop"));
    return *names.insert(entry, path.isEmpty() ? QString() : desktopEntryText(path, G_KEY_FILE_DESKTOP_KEY_NAME));
}

}

QString programName(const QString &windowClass, const QString &entry)
{
    const bool isClassEntry = windowClass.count(u'.') >= 2;
    const QString name = listedName(entry.isEmpty() && isClassEntry ? windowClass : entry);
    return name.isEmpty() ? windowClass : name;
}

}
