#include "Session/InstanceLock.h"

#include <QCryptographicHash>
#include <QFileInfo>
#include <QStandardPaths>

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace duzedi {

namespace {

QString lockPath(const QString &executable)
{
    const QByteArray identity = QFileInfo(executable).canonicalFilePath().toUtf8() + '\n' + qgetenv("DISPLAY");
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation)
        + QStringLiteral("/ruzidizo-%1.lock")
              .arg(
                  QString::fromLatin1(QCryptographicHash::hash(identity, QCryptographicHash::Sha256).toHex().left(16)));
}

}

InstanceLock::InstanceLock(const QString &executable)
    // Closed in child processes, which would hold the lock after us.
    : m_file(open(lockPath(executable).toLocal8Bit().constData(), O_CREAT | O_RDWR | O_CLOEXEC | O_NOFOLLOW, 0600))
    , m_isTaken(m_file >= 0 && flock(m_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
{
}

InstanceLock::~InstanceLock()
{
    if (m_file >= 0)
        close(m_file);
}

}
