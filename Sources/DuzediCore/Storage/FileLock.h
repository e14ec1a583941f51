#pragma once

#include <QString>

#include <utility>

namespace duzedi {

/// A lock between processes. The kernel takes it away with the process, however that ends.
class FileLock {
public:
    /// Waits until nobody else has it.
    static FileLock waitFor(const QString &path);
    /// Doesn't wait: see `isTaken`.
    static FileLock tryFor(const QString &path);
    FileLock(FileLock &&other) noexcept
        : m_file(std::exchange(other.m_file, -1))
        , m_isHeld(std::exchange(other.m_isHeld, false))
        , m_isTaken(other.m_isTaken)
    {
    }
    ~FileLock();
    FileLock(const FileLock &) = delete;
    FileLock &operator=(const FileLock &) = delete;
    FileLock &operator=(FileLock &&) = delete;

    /// From now on all have it who only share it. Waits for one who doesn't.
    void share();

    /// False also where no lock can be made, as on some network drives.
    [[nodiscard]] bool isHeld() const { return m_isHeld; }
    /// Whether another process has it.
    [[nodiscard]] bool isTaken() const { return m_isTaken; }

private:
    FileLock(const QString &path, int operation);

    int m_file = -1;
    bool m_isHeld = false;
    bool m_isTaken = false;
};

}
