#include "Hotkeys/ModifierMasks.h"

#include "Hotkeys/HotkeyConfiguration.h"

#include <xcb/xcb.h>
#include <xcb/xcb_keysyms.h>

#include <cstdlib>
#include <initializer_list>
#include <memory>

namespace duzedi {

namespace {

// As in X11/keysymdef.h, which would bring hundreds of macros.
constexpr xcb_keysym_t numLock = 0xff7f;
constexpr xcb_keysym_t scrollLock = 0xff14;
constexpr xcb_keysym_t altLeft = 0xffe9;
constexpr xcb_keysym_t altRight = 0xffea;
constexpr xcb_keysym_t superLeft = 0xffeb;
constexpr xcb_keysym_t superRight = 0xffec;

constexpr int modifierCount = 8;
constexpr int keysymColumns = 4;

struct Free {
    void operator()(void *reply) const { std::free(reply); }
};

}

ModifierMasks ModifierMasks::read(xcb_connection_t *connection)
{
    const std::unique_ptr<xcb_key_symbols_t, decltype(&xcb_key_symbols_free)> symbols(xcb_key_symbols_alloc(connection),
                                                                                      xcb_key_symbols_free);
    const std::unique_ptr<xcb_get_modifier_mapping_reply_t, Free> mapping(
        xcb_get_modifier_mapping_reply(connection, xcb_get_modifier_mapping(connection), nullptr));

    const auto maskOf = [&](std::initializer_list<xcb_keysym_t> wanted) -> std::uint16_t {
        if (!symbols || !mapping)
            return 0;
        const xcb_keycode_t *keycodes = xcb_get_modifier_mapping_keycodes(mapping.get());
        // Shift, Lock and Control have places of their own.
        for (int modifier = 3; modifier < modifierCount; ++modifier) {
            for (int i = 0; i < mapping->keycodes_per_modifier; ++i) {
                const xcb_keycode_t keycode = keycodes[modifier * mapping->keycodes_per_modifier + i];
                for (int column = 0; keycode != 0 && column < keysymColumns; ++column) {
                    const xcb_keysym_t symbol = xcb_key_symbols_get_keysym(symbols.get(), keycode, column);
                    for (const xcb_keysym_t candidate : wanted) {
                        if (symbol == candidate)
                            return static_cast<std::uint16_t>(1u << modifier);
                    }
                }
            }
        }
        return 0;
    };

    ModifierMasks masks;
    masks.m_alt = maskOf({altLeft, altRight});
    if (masks.m_alt == 0)
        masks.m_alt = XCB_MOD_MASK_1;
    masks.m_super = maskOf({superLeft, superRight});
    if (masks.m_super == 0)
        masks.m_super = XCB_MOD_MASK_4;
    masks.m_locks = XCB_MOD_MASK_LOCK | maskOf({numLock}) | maskOf({scrollLock});
    return masks;
}

std::uint16_t ModifierMasks::mask(std::uint8_t modifiers) const
{
    const HotkeyModifiers set{modifiers};
    std::uint16_t result = 0;
    if (set.contains(HotkeyModifiers::command))
        result |= XCB_MOD_MASK_CONTROL;
    if (set.contains(HotkeyModifiers::shift))
        result |= XCB_MOD_MASK_SHIFT;
    if (set.contains(HotkeyModifiers::option))
        result |= m_alt;
    if (set.contains(HotkeyModifiers::control))
        result |= m_super;
    return result;
}

std::optional<std::uint8_t> ModifierMasks::modifiers(std::uint16_t state) const
{
    // The higher bits tell pointer buttons and the keyboard group.
    const std::uint16_t down = state & 0xff & ~m_locks;
    for (std::uint8_t modifiers = 0; modifiers < 16; ++modifiers) {
        if (mask(modifiers) == down)
            return modifiers;
    }
    return std::nullopt;
}

std::vector<std::uint16_t> ModifierMasks::lockStates() const
{
    std::vector<std::uint16_t> states;
    for (std::uint16_t state = 0; state < 0x100; ++state) {
        if ((state & m_locks) == state)
            states.push_back(state);
    }
    return states;
}

}
