#include "Storage/FileLock.h"

#include <QFile>

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace duzedi {

namespace {

int lock(int file, int operation)
{
    int result = -1;
    do
        result = ::flock(file, operation);
    while (result != 0 && errno == EINTR);
    return result;
}

}

FileLock::FileLock(const QString &path, int operation)
    // Closed in child processes, which would hold the lock after us.
    : m_file(::open(QFile::encodeName(path).constData(), O_CREAT | O_RDWR | O_CLOEXEC | O_NOFOLLOW, 0600))
    , m_isHeld(m_file >= 0 && lock(m_file, operation) == 0)
    , m_isTaken(m_file >= 0 && !m_isHeld && errno == EWOULDBLOCK)
{
}

FileLock::~FileLock()
{
    if (m_file >= 0)
        ::close(m_file);
}

FileLock FileLock::waitFor(const QString &path)
{
    return {path, LOCK_EX};
}

FileLock FileLock::tryFor(const QString &path)
{
    return {path, LOCK_EX | LOCK_NB};
}

void FileLock::share()
{
    m_isHeld = m_file >= 0 && lock(m_file, LOCK_SH) == 0;
    m_isTaken = false;
}

}
