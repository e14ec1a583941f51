#include "Controller/ProgramActions.h"

namespace duzedi {

std::map<GlobalHotkeyAction, std::function<void()>> shortcutActions(const ProgramActions &actions)
{
    std::map<GlobalHotkeyAction, std::function<void()>> result;
    for (const ProgramAction &action : actions) {
        if (action.shortcut)
            result[*action.shortcut] = action.press ? action.press : action.start;
    }
    return result;
}

std::map<StatusBarContextMenuAction, std::function<void()>> menuActions(const ProgramActions &actions)
{
    std::map<StatusBarContextMenuAction, std::function<void()>> result;
    for (const ProgramAction &action : actions) {
        if (action.menu)
            result[*action.menu] = action.start;
    }
    return result;
}

}
