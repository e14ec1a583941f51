#pragma once

#include "Values/TextEnum.h"

#include <QString>

#include <cstdint>

namespace duzedi {

/// The shortcuts that work everywhere, in the order in which they are registered and searched for conflicts.
DUZEDI_TEXT_ENUM(GlobalHotkeyAction, screenshot, floatingScreenshot, textRecognitionScreenshot, translateScreenshot,
                 pinClipboardText, longshot, gifRegion, gifWindow, appPanel, visualLibrary)

/// The shortcuts that work while the screenshot editor is open.
DUZEDI_TEXT_ENUM(EditorHotkeyAction, pin, copy, save, ocr, translate)

/// A set of modifier keys. Bits without a name are kept as stored and take part in equality.
/// On this desktop `command` is Ctrl, `option` Alt and `control` the Super key.
struct HotkeyModifiers {
    std::int64_t rawValue = 0;

    static const HotkeyModifiers command;
    static const HotkeyModifiers shift;
    static const HotkeyModifiers option;
    static const HotkeyModifiers control;

    [[nodiscard]] constexpr bool contains(HotkeyModifiers other) const
    {
        return (rawValue & other.rawValue) == other.rawValue;
    }
    /// As people read it: "Ctrl+Alt+Shift+Super", without the keys that are not in the set.
    [[nodiscard]] QString displayValue() const;

    friend constexpr HotkeyModifiers operator|(HotkeyModifiers a, HotkeyModifiers b)
    {
        return {a.rawValue | b.rawValue};
    }
    bool operator==(const HotkeyModifiers &) const = default;
};

inline constexpr HotkeyModifiers HotkeyModifiers::command{1};
inline constexpr HotkeyModifiers HotkeyModifiers::shift{2};
inline constexpr HotkeyModifiers HotkeyModifiers::option{4};
inline constexpr HotkeyModifiers HotkeyModifiers::control{8};

/// One shortcut: a key token ("A", "7", "F5", "SPACE" …) as it was given, and its modifiers.
struct HotkeyConfiguration {
    QString key;
    HotkeyModifiers modifiers;

    /// The token without surrounding white space, in upper case: what registration and conflicts go by.
    [[nodiscard]] QString normalizedKey() const;
    /// Whether both are pressed with the same keys, however these are written.
    [[nodiscard]] bool isSameShortcut(const HotkeyConfiguration &other) const;
    /// As people read it: "Ctrl+Alt+4".
    [[nodiscard]] QString displayValue() const;

    bool operator==(const HotkeyConfiguration &) const = default;
};

}
