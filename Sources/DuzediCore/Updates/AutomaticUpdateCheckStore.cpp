#include "Updates/AutomaticUpdateCheckStore.h"

namespace duzedi {

namespace {

const QString lastAttempt = QStringLiteral("ruzidizo.updater.lastAutomaticCheckAttempt");
constexpr double day = 86400;
constexpr double patienceAfterFailure = 900;

}

bool AutomaticUpdateCheckStore::isDue(Date now) const
{
    const auto last = m_defaults.number(lastAttempt);
    if (last > now.seconds) // the clock was set back
        noteAttempt(now);
    return !last || now.seconds - *last >= day;
}

void AutomaticUpdateCheckStore::noteAttempt(Date now) const
{
    m_defaults.set(lastAttempt, now.seconds);
}

void AutomaticUpdateCheckStore::noteFailure(Date now) const
{
    m_defaults.set(lastAttempt, now.seconds - day + patienceAfterFailure);
}

}
