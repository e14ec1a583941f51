#include "Updates/UpdatePromptPreferenceStore.h"

namespace duzedi {

namespace {

const QString skippedVersion = QStringLiteral("ruzidizo.updater.skippedVersion");
const QString remindedVersion = QStringLiteral("ruzidizo.updater.remindedVersion");
const QString remindAfter = QStringLiteral("ruzidizo.updater.remindAfter");
constexpr double day = 86400;

void forgetReminder(DefaultsValues &values)
{
    values.remove(remindedVersion);
    values.remove(remindAfter);
}

}

bool UpdatePromptPreferenceStore::shouldPresent(const QString &version, Date now) const
{
    const DefaultsValues values = m_defaults.read();
    if (values.string(skippedVersion) == version)
        return false;
    // More than a day, apart from rounding, only when the clock was set back since
    const double wait = values.number(remindAfter).value_or(now.seconds) - now.seconds;
    return values.string(remindedVersion) != version || wait <= 0 || wait > day + 1;
}

void UpdatePromptPreferenceStore::skip(const QString &version) const
{
    m_defaults.change([&](DefaultsValues &values) {
        forgetReminder(values);
        return values.set(skippedVersion, version);
    });
}

void UpdatePromptPreferenceStore::remindLater(const QString &version, Date now) const
{
    m_defaults.change([&](DefaultsValues &values) {
        return values.set(remindedVersion, version) && values.set(remindAfter, now.seconds + day);
    });
}

void UpdatePromptPreferenceStore::clearSuppression(const QString &version) const
{
    m_defaults.change([&](DefaultsValues &values) {
        if (values.string(skippedVersion) == version)
            values.remove(skippedVersion);
        if (values.string(remindedVersion) == version)
            forgetReminder(values);
        return true;
    });
}

}
