#include "Windows/ProgramNames.h"

#include <QHash>
#include <QStandardPaths>

#include <glib.h>

#include <memory>

namespace duzedi {

namespace {

QString listedName(const QString &entry)
{
    const QString path =
        QStandardPaths::locate(QStandardPaths::ApplicationsLocation, entry + QStringLiteral(".desktop"));
    const std::unique_ptr<GKeyFile, decltype(&g_key_file_unref)> file(g_key_file_new(), &g_key_file_unref);
    if (path.isEmpty()
        || !g_key_file_load_from_file(file.get(), path.toLocal8Bit().constData(), G_KEY_FILE_NONE, nullptr))
        return {};
    const std::unique_ptr<char, decltype(&g_free)> name(
        g_key_file_get_locale_string(file.get(), G_KEY_FILE_DESKTOP_GROUP, G_KEY_FILE_DESKTOP_KEY_NAME, nullptr,
                                     nullptr),
        &g_free);
    return QString::fromUtf8(name.get());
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
