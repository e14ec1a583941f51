#pragma once

#include <QtGlobal>

#include <map>
#include <optional>

namespace duzedi {

/// Which clipboard changes this program made itself, so that whoever watches the clipboard skips them.
class AppClipboardWriteTracker {
public:
    enum class Policy { ignore };

    void record(qint64 changeCount, Policy policy) { m_policiesByChangeCount[changeCount] = policy; }
    /// Takes the entry of this change out of the table, with those of earlier changes: nobody sees these any more.
    std::optional<Policy> consumePolicy(qint64 changeCount);

private:
    std::map<qint64, Policy> m_policiesByChangeCount;
};

}
