#include "Editor/Window/EditorHotkeys.h"

#include "Shell/Hotkeys/HotkeyFields.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

EditorHotkeys::EditorHotkeys(HotkeyRegistry &registry, std::function<void(EditorHotkeyAction)> onPressed)
    : m_registry(registry)
    , m_onPressed(std::move(onPressed))
{
}

void EditorHotkeys::registerAll(const AppPreferences &preferences)
{
    if (!m_handles.empty())
        return;
    const std::vector actions = allCases<EditorHotkeyAction>();
    std::vector<HotkeyRegistry::Request> requests;
    for (const EditorHotkeyAction action : actions)
        requests.push_back({preferences.*hotkeyField(action), [this, action] { m_onPressed(action); }});
    auto results = m_registry.add(requests);
    for (std::size_t i = 0; i < results.size(); ++i) {
        const QString what = rawValue(actions[i]) + QStringLiteral(" key=") + requests[i].hotkey.displayValue();
        if (results[i]) {
            RuntimeLogger::log(QStringLiteral("editor hotkey registered action=") + what);
            m_handles.push_back(std::move(*results[i]));
        } else {
            RuntimeLogger::log(QStringLiteral("editor hotkey register failed action=%1 status=%2")
                                   .arg(what, rawValue(results[i].error())));
        }
    }
}

}
