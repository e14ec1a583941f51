#include "Session/InstanceLock.h"

#include <QCryptographicHash>
#include <QFileInfo>
#include <QStandardPaths>

#include <cstdlib>

#include <xcb/xcb.h>

namespace duzedi {

namespace {

/// The same for ":0", ":0.0" and "unix:0".
QByteArray displayName()
{
    char *host = nullptr;
    int display = 0;
    int screen = 0;
    if (xcb_parse_display(nullptr, &host, &display, &screen) == 0)
        return qgetenv("DISPLAY");
    QByteArray name(host);
    std::free(host);
    if (name == "unix")
        name.clear();
    return name + ':' + QByteArray::number(display) + '.' + QByteArray::number(screen);
}

QString lockPath(const QString &executable)
{
    const QByteArray identity = QFileInfo(executable).canonicalFilePath().toUtf8() + '\n' + displayName();
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation)
        + QStringLiteral("/ruzidizo-%1.lock")
              .arg(
                  QString::fromLatin1(QCryptographicHash::hash(identity, QCryptographicHash::Sha256).toHex().left(16)));
}

}

InstanceLock::InstanceLock(const QString &executable)
    : m_lock(FileLock::tryFor(lockPath(executable)))
{
}

}
