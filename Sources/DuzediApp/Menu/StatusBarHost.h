#pragma once

#include "Memory/VisualMemoryItem.h"
#include "Menu/StatusBarContextMenuAction.h"
#include "Preferences/AppPreferences.h"
#include "Values/AppViewState.h"

#include <functional>
#include <map>

namespace duzedi {

/// What the status item and its menus know of the program, and what they ask of it. All on the main thread.
struct StatusBarHost {
    std::function<AppViewState()> state;
    std::function<AppPreferences()> preferences;
    std::function<QList<VisualMemoryItem>()> visualMemoryItems;

    /// The menus show no entry for an action that isn't here. An action that opens something closes the menu first,
    /// with `StatusBarController::closePopover`.
    std::map<StatusBarContextMenuAction, std::function<void()>> actions;
    std::function<bool()> canStartCaptureAction = [] { return true; };
    std::function<bool()> canOpenMainMenu = [] { return true; };
    std::function<bool()> canCheckForUpdates = [] { return true; };
    /// Brings open editing windows to the front; false when there are none.
    std::function<bool()> presentEditingWindowsIfNeeded = [] { return false; };

    // What can be done with an item of the library. After a change, call `StatusBarController::refreshItems`.
    std::function<void(const QString &id)> toggleFavorite;
    std::function<void(const QString &id)> togglePinned;
    std::function<void(const QUrl &file)> removeItem;
    std::function<void(const QUrl &file)> previewVideo;
    std::function<void(const VisualMemoryItem &)> annotateItem; // not offered without it
};

}
