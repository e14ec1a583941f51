#include "Shell/Hotkeys/HotkeyManager.h"

#include "Hotkeys/HotkeyKeyMap.h"
#include "Shell/Hotkeys/HotkeyFields.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QLineEdit>

#include <algorithm>
#include <chrono>
#include <iterator>
#include <utility>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr auto retryInterval = 3s; // the server doesn't tell when a key is free again

/// Every widget that takes text asks for input methods, and stops asking while it is read-only.
bool takesText(const QWidget *widget)
{
    return widget && (widget->testAttribute(Qt::WA_InputMethodEnabled) || qobject_cast<const QLineEdit *>(widget));
}

}

HotkeyManager::HotkeyManager(HotkeyRegistry &registry, Host host, const AppPreferences &preferences)
    : m_registry(registry)
    , m_host(std::move(host))
    , m_preferences(preferences)
{
    m_retry.setInterval(retryInterval);
    QObject::connect(&m_retry, &QTimer::timeout, &m_retry, [this] { retryTaken(); });
}

void HotkeyManager::reload(const AppPreferences &preferences)
{
    QElapsedTimer timer;
    timer.start();
    m_preferences = preferences;
    std::erase_if(m_taken, [this](GlobalHotkeyAction action) { return m_enabledActions.contains(action); });
    registerActions(dropOutdated());
    followTaken();
    RuntimeLogger::log(
        QStringLiteral("hotkey reload actions=%1 elapsedMs=%2").arg(m_registrations.size()).arg(timer.elapsed()));
}

void HotkeyManager::setEnabledActions(const std::set<GlobalHotkeyAction> &actions)
{
    if (actions == m_enabledActions)
        return;
    m_enabledActions = actions;
    reload(m_preferences);
}

void HotkeyManager::setPinnedScreenshotEscapeEnabled(bool enabled)
{
    if (enabled == static_cast<bool>(m_pinnedScreenshotEscape))
        return;
    if (!enabled) {
        m_pinnedScreenshotEscape = {};
        RuntimeLogger::log(QStringLiteral("pinned screenshot escape hotkey unregistered"));
        return;
    }
    auto result = m_registry.add({QStringLiteral("ESC"), {}}, [this] { m_host.handlePinnedScreenshotEscape(); });
    if (result) {
        m_pinnedScreenshotEscape = std::move(*result);
        RuntimeLogger::log(QStringLiteral("pinned screenshot escape hotkey registered"));
    } else {
        RuntimeLogger::log(
            QStringLiteral("pinned screenshot escape hotkey register failed status=%1").arg(rawValue(result.error())));
    }
}

void HotkeyManager::tearDown()
{
    m_retry.stop();
    m_registrations.clear();
    setPinnedScreenshotEscapeEnabled(false);
}

/// Gives up the registrations that are no longer wanted, and answers the actions that lack one.
std::vector<GlobalHotkeyAction> HotkeyManager::dropOutdated()
{
    std::vector<GlobalHotkeyAction> missing;
    std::set<std::pair<int, std::int64_t>> claimed;
    for (const GlobalHotkeyAction action : allCases<GlobalHotkeyAction>()) {
        const HotkeyConfiguration &hotkey = m_preferences.*hotkeyField(action);
        const auto keyCode = HotkeyKeyMap::keyCode(hotkey);
        const bool isWanted = keyCode && m_enabledActions.contains(action);
        // Of two actions with the same shortcut the earlier one has it, whichever had it before.
        const bool isFirst = isWanted && claimed.emplace(*keyCode, hotkey.modifiers.rawValue).second;

        const auto held = m_registrations.find(action);
        if (held != m_registrations.end() && isFirst && held->second.hotkey == hotkey)
            continue;
        if (held != m_registrations.end())
            m_registrations.erase(held);
        if (isWanted)
            missing.push_back(action);
    }
    return missing;
}

void HotkeyManager::registerActions(const std::vector<GlobalHotkeyAction> &actions)
{
    std::vector<HotkeyRegistry::Request> requests;
    for (const GlobalHotkeyAction action : actions) {
        requests.push_back({m_preferences.*hotkeyField(action), [this, action] {
                                if (shouldDispatchHotkey())
                                    m_host.handleHotkey(action);
                            }});
    }
    auto results = m_registry.add(std::move(requests));
    for (std::size_t i = 0; i < actions.size(); ++i) {
        const HotkeyConfiguration &hotkey = m_preferences.*hotkeyField(actions[i]);
        const QString subject = QStringLiteral("action=%1 key=%2").arg(rawValue(actions[i]), hotkey.displayValue());
        if (results[i]) {
            RuntimeLogger::log(QStringLiteral("hotkey registered ") + subject);
            m_registrations.emplace(actions[i], Registration{hotkey, std::move(*results[i])});
            m_taken.erase(actions[i]);
            continue;
        }
        const HotkeyError error = results[i].error();
        const bool isKnown = error == HotkeyError::takenByAnotherProgram && !m_taken.insert(actions[i]).second;
        if (!isKnown)
            RuntimeLogger::log(QStringLiteral("hotkey register failed %1 status=%2").arg(subject, rawValue(error)));
    }
}

void HotkeyManager::retryTaken()
{
    std::vector<GlobalHotkeyAction> actions;
    std::set_intersection(m_taken.begin(), m_taken.end(), m_enabledActions.begin(), m_enabledActions.end(),
                          std::back_inserter(actions));
    registerActions(actions);
    followTaken();
}

void HotkeyManager::followTaken()
{
    const auto isEnabled = [this](GlobalHotkeyAction action) { return m_enabledActions.contains(action); };
    if (std::none_of(m_taken.begin(), m_taken.end(), isEnabled))
        m_retry.stop();
    else if (!m_retry.isActive())
        m_retry.start();

    QStringList taken;
    for (const GlobalHotkeyAction action : m_taken)
        taken.append((m_preferences.*hotkeyField(action)).displayValue());
    if (taken == m_toldTaken)
        return;
    m_toldTaken = taken;
    m_host.takenChanged(taken);
}

bool HotkeyManager::shouldDispatchHotkey() const
{
    const QWidget *window = QApplication::activeWindow();
    if (!window)
        return true;
    switch (m_host.windowRule(*window)) {
    case HotkeyWindowRule::always:
        return true;
    case HotkeyWindowRule::never:
        return false;
    case HotkeyWindowRule::unlessTyping:
        break;
    }
    return !takesText(QApplication::focusWidget());
}

}
