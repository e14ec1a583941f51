#include "Shell/Bundle/AppBundle.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QJsonDocument>

namespace duzedi {

namespace {

QJsonObject readInfo(const QString &resources)
{
    QFile file(resources + QStringLiteral("/Info.json"));
    return file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).object() : QJsonObject();
}

AppBundle findBundle()
{
    // The build folder has the same shape as an installation.
    const QString resources =
        QDir::cleanPath(QCoreApplication::applicationDirPath() + QStringLiteral("/../share/ruzidizo"));
    return {QCoreApplication::applicationFilePath(), resources, readInfo(resources)};
}

}

const AppBundle &AppBundle::main()
{
    static const AppBundle bundle = findBundle();
    return bundle;
}

bool AppBundle::isInstalled() const
{
    return QFile::exists(resources + QStringLiteral("/../applications/ruzidizo.desktop"));
}

QString AppBundle::version() const
{
    return info[QStringLiteral("CFBundleShortVersionString")].toString();
}

QString AppBundle::installerHelper() const
{
    return QDir::cleanPath(resources + QStringLiteral("/../../libexec/ruzidizo-install-update"));
}

bool AppBundle::isSwitchedOn(const QString &name) const
{
    return info[QStringLiteral("Ruzidizo") + name].toBool() || info[QStringLiteral("Duzedi") + name].toBool();
}

bool AppBundle::bypassesScreenRecordingPermission() const
{
    return isSwitchedOn(QStringLiteral("DebugBypassScreenRecordingPermission"));
}

std::optional<QString> AppBundle::resource(const QString &fileName) const
{
    const QString path = resources + u'/' + fileName;
    return QFile::exists(path) ? std::optional(path) : std::nullopt;
}

}
