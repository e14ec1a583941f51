#pragma once

#include "Settings/SettingsHost.h"

#include <QObject>

namespace duzedi {

/// The place of a preference: a member of `AppPreferences`, or a function that finds it in there.
template <typename T>
using PreferenceField = std::function<T &(AppPreferences &)>;

/// What all cards share: their way to the program, and the news that something has changed there.
class SettingsContext : public QObject {
    Q_OBJECT

public:
    explicit SettingsContext(SettingsHost host);

    [[nodiscard]] const SettingsHost &host() const { return m_host; }

    template <typename T>
    [[nodiscard]] T value(const PreferenceField<T> &field) const
    {
        AppPreferences preferences = m_host.preferences();
        return field(preferences);
    }
    /// Only for what the user has chosen. The controls go back when it can't be saved.
    template <typename T>
    void choose(const PreferenceField<T> &field, const T &value)
    {
        update([&](AppPreferences &preferences) { field(preferences) = value; });
    }
    void update(const std::function<void(AppPreferences &)> &edit);

    /// Calls this now, and again whenever something may have changed while the owner lives.
    void follow(QObject *owner, const std::function<void()> &show);

Q_SIGNALS:
    void changed();
    void libraryChanged();

private:
    SettingsHost m_host;
};

}
