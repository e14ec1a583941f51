#include "Hotkeys/HotkeyKeyMap.h"

#include <gtest/gtest.h>

using namespace duzedi;

namespace {

TEST(HotkeyKeyMap, FindsTheKeyOfAToken)
{
    const std::pair<const char *, std::optional<int>> cases[] = {
        {" f12\n", 111}, {"enter", 36}, {"esc", 53}, {"\\", 42}, {"F1", 122}, {"", std::nullopt}, {"F21", std::nullopt},
    };
    for (const auto &[token, keyCode] : cases)
        EXPECT_EQ(HotkeyKeyMap::keyCode({token, {}}), keyCode) << token;
}

TEST(HotkeyKeyMap, NamesAKeyByItsPlaceAndElseByItsCharacter)
{
    const std::tuple<std::optional<int>, const char *, std::optional<QString>> cases[] = {
        {0, "q", "A"}, // a French keyboard types q there
        {36, "\r", "RETURN"},
        {145, "", "F1"},
        {std::nullopt, "1", "1"}, // of the keypad
        {std::nullopt, " ", std::nullopt},
        {std::nullopt, "é", std::nullopt},
        {std::nullopt, "ab", std::nullopt},
    };
    for (const auto &[keyCode, characters, token] : cases)
        EXPECT_EQ(HotkeyKeyMap::token(keyCode, characters), token) << characters;
}

}
