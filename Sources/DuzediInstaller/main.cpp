// Installs an update of the program. The program starts it as root, once the user has agreed:
//     ruzidizo-install-update PACKAGE SIGNATURE VERSION
// Whoever asks, only a package that the program's makers have signed is installed, and never an older version.
#include "Packages/DebianPackage.h"
#include "Updates/AppUpdaterConfiguration.h"

#include <QCoreApplication>
#include <QFile>
#include <QJsonDocument>
#include <QProcess>
#include <QTemporaryDir>

#include <cstdio>

using namespace duzedi;

namespace {

/// The key that lies beside this program, where only root can write.
QByteArray publicKey()
{
    QFile info(QCoreApplication::applicationDirPath() + QStringLiteral("/../share/ruzidizo/Info.json"));
    if (!info.open(QIODevice::ReadOnly))
        return {};
    return AppUpdaterConfiguration(QJsonDocument::fromJson(info.readAll()).object()).publicKey;
}

int fail(const char *reason)
{
    std::fprintf(stderr, "ruzidizo-install-update: %s\n", reason);
    return 1;
}

}

int main(int argc, char **argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.size() != 4)
        return fail("expects a package, its signature and its version");

    // A copy that nobody else can change after it was checked
    const QTemporaryDir folder(QStringLiteral("/var/tmp/ruzidizo-update-XXXXXX"));
    const QString package = folder.filePath(QStringLiteral("ruzidizo.deb"));
    if (!folder.isValid() || !QFile::copy(arguments[1], package))
        return fail("can't copy the package");
    if (!DebianPackage::isGenuine(package,
                                  {arguments[3], QByteArray::fromBase64(arguments[2].toLatin1()), publicKey()}))
        return fail("the package isn't what was announced");

    qputenv("DEBIAN_FRONTEND", "noninteractive");
    // What was interrupted earlier, by a power cut perhaps, has to be finished first.
    QProcess::execute(QStringLiteral("dpkg"), {QStringLiteral("--configure"), QStringLiteral("--pending")});
    const int status =
        QProcess::execute(QStringLiteral("apt-get"),
                          {QStringLiteral("--yes"), QStringLiteral("--no-remove"),
                           QStringLiteral("--option=DPkg::Lock::Timeout=300"), QStringLiteral("install"), package});
    return status == 0 ? 0 : fail("the package can't be installed");
}
