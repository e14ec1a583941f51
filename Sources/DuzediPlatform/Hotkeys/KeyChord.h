#pragma once

#include <compare>
#include <cstdint>

namespace duzedi {

/// A key of the X keyboard together with the modifiers that must be down.
struct KeyChord {
    std::uint8_t keycode = 0;
    std::uint8_t modifiers = 0; // the four named bits of `HotkeyModifiers`

    auto operator<=>(const KeyChord &) const = default;
};

}
