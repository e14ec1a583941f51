#pragma once

#include "Storage/FileLock.h"

namespace duzedi {

/// Lets one process of an executable run on a display, and gives it to exactly one of two that start together.
class InstanceLock {
public:
    explicit InstanceLock(const QString &executable);

    /// Whether another process has it. False also when no lock can be made: better two than none.
    [[nodiscard]] bool isTaken() const { return m_lock.isTaken(); }

private:
    FileLock m_lock;
};

}
