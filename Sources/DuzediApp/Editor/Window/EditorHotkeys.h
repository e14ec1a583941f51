#pragma once

#include "Hotkeys/HotkeyRegistry.h"

#include <functional>
#include <vector>

namespace duzedi {

struct AppPreferences;

/// The editor's own shortcuts, which work in every program while they are registered.
class EditorHotkeys {
public:
    EditorHotkeys(HotkeyRegistry &registry, std::function<void(EditorHotkeyAction)> onPressed);

    /// What can't be registered goes to the log; the editor's window still answers that key.
    void registerAll(const AppPreferences &preferences);
    void unregisterAll() { m_handles.clear(); }

private:
    HotkeyRegistry &m_registry;
    std::function<void(EditorHotkeyAction)> m_onPressed;
    std::vector<HotkeyHandle> m_handles;
};

}
