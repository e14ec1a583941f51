#pragma once

#include <QString>

namespace duzedi {

/// Lets one process of an executable run on a display. The kernel takes the lock away with the process, however it
/// ends, and gives it to exactly one of two that start together.
class InstanceLock {
public:
    explicit InstanceLock(const QString &executable);
    ~InstanceLock();
    InstanceLock(const InstanceLock &) = delete;
    InstanceLock &operator=(const InstanceLock &) = delete;

    /// Whether another process has it. False also when no lock can be made: better two than none.
    [[nodiscard]] bool isTaken() const { return m_isTaken; }

private:
    int m_file = -1;
    bool m_isTaken = false;
};

}
