#include "Settings/SettingsContext.h"

namespace duzedi {

SettingsContext::SettingsContext(SettingsHost host)
    : m_host(std::move(host))
{
}

void SettingsContext::update(const std::function<void(AppPreferences &)> &edit)
{
    if (!m_host.updatePreferences(edit))
        Q_EMIT changed();
}

void SettingsContext::follow(QObject *owner, const std::function<void()> &show)
{
    show();
    connect(this, &SettingsContext::changed, owner, show);
}

}
