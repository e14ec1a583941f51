#include "Hotkeys/HotkeyConfiguration.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(HotkeyConfiguration, readsAsPeopleWriteShortcuts)
{
    const struct {
        const char *key;
        std::int64_t modifiers;
        const char *shown;
    } cases[] = {
        {"4", 5, "Ctrl+Alt+4"}, {" f5 ", 10, "Shift+Super+F5"},  {"\tp\n", 15, "Ctrl+Alt+Shift+Super+P"},
        {"space", 0, "Space"},  {"DELETE", 1, "Ctrl+Backspace"}, {"", 1, "Ctrl"},
        {"", 16, ""},
    };
    for (const auto &[key, modifiers, shown] : cases)
        EXPECT_EQ((HotkeyConfiguration{key, {modifiers}}.displayValue()), shown);
}
