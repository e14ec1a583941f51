#pragma once

#include <cstdint>
#include <optional>
#include <vector>

struct xcb_connection_t;

namespace duzedi {

/// Where the keyboard's present mapping puts the modifier and lock keys in an X modifier mask.
class ModifierMasks {
public:
    /// Reads the mapping from the server.
    [[nodiscard]] static ModifierMasks read(xcb_connection_t *connection);

    /// The mask for bits of `HotkeyModifiers`.
    [[nodiscard]] std::uint16_t mask(std::uint8_t modifiers) const;
    /// The way back, whatever locks are on; nothing while a modifier without a name (AltGr) is down.
    [[nodiscard]] std::optional<std::uint8_t> modifiers(std::uint16_t state) const;
    /// The mask of every state that the lock keys can be in.
    [[nodiscard]] std::vector<std::uint16_t> lockStates() const;

    bool operator==(const ModifierMasks &) const = default;

private:
    std::uint16_t m_alt = 0;
    std::uint16_t m_super = 0;
    std::uint16_t m_locks = 0;
};

}
