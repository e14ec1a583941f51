#pragma once

#include "Controller/FlowHost.h"
#include "Glass/OthersAbove.h"
#include "Updater/AppUpdater.h"
#include "Updates/AutomaticUpdateCheckStore.h"
#include "Updates/UpdatePromptPreferenceStore.h"

#include <QPointer>
#include <QTimer>

#include <functional>

namespace duzedi {

class UpdateAvailableWindow;

/// Looks for a newer version once a day, and offers it while the user does nothing else with the program.
class UpdateFlow : public QObject {
    Q_OBJECT

public:
    using Clock = std::function<Date()>;

    UpdateFlow(FlowHost &host, AppUpdater::Installation installation, UserDefaults &defaults, Clock now = &Date::now);
    ~UpdateFlow() override;

    [[nodiscard]] const AppUpdater &updater() const { return m_updater; }

    /// Asked for by the user, who gets every answer, also a version that was skipped before.
    void checkForUpdates();
    void installUpdate() { m_updater.installAvailableUpdate(); }

    /// What is due now: the daily check, an offer, the restart after an installation. It comes by itself every quarter
    /// of an hour; to be called when the state or the preferences have changed.
    void update();
    void tearDown();

Q_SIGNALS:
    void statusChanged();
    /// A new version is installed, and nothing would be disturbed.
    void restartDue();

private:
    enum class Origin { automatic, manual };
    void begin(Origin origin);
    void followStatus();
    void offer();
    void openWindow();
    void closeWindow();

    FlowHost &m_host;
    Clock m_now;
    AutomaticUpdateCheckStore m_checks;
    UpdatePromptPreferenceStore m_prompts;
    AppUpdater m_updater;
    std::optional<Origin> m_origin; // of the check that goes on
    bool m_isAwaited = false; // by the user: what the last check has found
    bool m_isInstalled = false;
    QTimer m_timer;
    QPointer<UpdateAvailableWindow> m_window;
    std::optional<OthersAbove> m_question; // for the password
};

}
