#pragma once

#include "Session/AutostartEntry.h"

namespace duzedi {

/// Starts the program with the user's session, or no longer.
/// Only an installed one: a trial of a build must not change what the desktop starts.
class LaunchAtLoginService {
public:
    /// Whether the desktop has it now as asked. A failure is logged.
    bool sync(bool enabled);

private:
    AutostartEntry m_entry = AutostartEntry::standard();
};

}
