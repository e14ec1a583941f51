#pragma once

#include "Hotkeys/HotkeyConfiguration.h"

#include <cstdint>
#include <optional>

class QKeyEvent;

/// The one table between the tokens of stored shortcuts ("A", "F5", "SPACE" …), their key codes and the keycodes of X.
/// A token names a place on the keyboard: "A" is the key right of Caps Lock, whatever letter the layout puts there.
namespace duzedi::HotkeyKeyMap {

/// Nothing for a token that is not in the table.
[[nodiscard]] std::optional<int> keyCode(const HotkeyConfiguration &hotkey);

/// The token of a key, or else of the character that it types without modifiers.
[[nodiscard]] std::optional<QString> token(std::optional<int> keyCode, const QString &characters = {});
[[nodiscard]] std::optional<QString> normalizeToken(const QString &characters);

/// Shift, Ctrl and their like: no shortcut by themselves.
[[nodiscard]] bool isModifierOnlyKeyCode(int keyCode);

[[nodiscard]] HotkeyModifiers modifiers(Qt::KeyboardModifiers modifiers);

[[nodiscard]] std::optional<std::uint8_t> xKeycode(int keyCode);
[[nodiscard]] std::optional<int> keyCodeOfX(std::uint32_t xKeycode);

/// The shortcut that a pressed key stands for; nothing when the key has no token.
[[nodiscard]] std::optional<HotkeyConfiguration> hotkey(const QKeyEvent &event);

}
