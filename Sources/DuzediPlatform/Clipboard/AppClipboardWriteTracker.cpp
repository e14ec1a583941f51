#include "Clipboard/AppClipboardWriteTracker.h"

namespace duzedi {

std::optional<AppClipboardWriteTracker::Policy> AppClipboardWriteTracker::consumePolicy(qint64 changeCount)
{
    std::optional<Policy> policy;
    if (const auto entry = m_policiesByChangeCount.find(changeCount); entry != m_policiesByChangeCount.end())
        policy = entry->second;
    m_policiesByChangeCount.erase(m_policiesByChangeCount.begin(), m_policiesByChangeCount.upper_bound(changeCount));
    return policy;
}

}
