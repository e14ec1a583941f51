#pragma once

namespace duzedi {

struct AppPreferences;

// Each replaces what an earlier version stored as its default by today's default, and answers whether it changed
// something. The value can also be a later choice of the user: run each only once in a user's life.

/// Shortcuts that belong to the system on other desktops.
bool migrateSystemShortcutConflictingDefaultHotkeys(AppPreferences &preferences);
bool migrateLegacyEditorCopyDefaultHotkey(AppPreferences &preferences);
/// Hiding the desktop's icons became the user's choice.
bool migrateLegacyDesktopAutoHideDefaultsToOptIn(AppPreferences &preferences);
bool migrateLegacyGIFFrameRateForSmoothPlayback(AppPreferences &preferences);

}
