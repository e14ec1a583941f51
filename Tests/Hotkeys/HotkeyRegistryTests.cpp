#include "Hotkeys/HotkeyRegistry.h"

#include "Support/KeyHolder.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QLineEdit>
#include <QMenu>
#include <QProcess>
#include <QThread>
#include <QWindow>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using namespace std::chrono_literals;

namespace {

const HotkeyModifiers ctrlAlt = HotkeyModifiers::command | HotkeyModifiers::option;
constexpr std::uint16_t ctrlAltMask = XCB_MOD_MASK_CONTROL | XCB_MOD_MASK_1;
constexpr std::uint8_t keycodeOf4 = 13;

/// Many repeats of a key, at the rate set below.
constexpr auto longHold = 250ms;

class HotkeyRegistryTest : public ::testing::Test {
protected:
    void SetUp() override { ASSERT_EQ(QProcess::execute("xset", {"r", "on", "r", "rate", "50", "100"}), 0); }

    /// Registers a shortcut that counts its presses.
    HotkeyHandle count(int &presses, const HotkeyConfiguration &hotkey = {"4", ctrlAlt})
    {
        auto result = registry.add(hotkey, [&presses] { ++presses; });
        EXPECT_TRUE(result) << rawName(result.error());
        return result ? std::move(*result) : HotkeyHandle();
    }

    void holdKey(const char *name)
    {
        input.keyDown("ctrl");
        input.keyDown("alt");
        input.keyDown(name);
    }
    void releaseKey(const char *name)
    {
        input.keyUp(name);
        input.keyUp("alt");
        input.keyUp("ctrl");
    }

    HotkeyRegistry registry;
    DesktopInput &input = VirtualDesktop::shared().input();
};

TEST_F(HotkeyRegistryTest, AHeldKeyReportsOnceWhateverLocksAndLayoutAreOn)
{
    ASSERT_EQ(QProcess::execute("setxkbmap", {"us,ru", "-option", "grp:menu_toggle"}), 0);
    int presses = 0;
    const auto handle = count(presses);
    for (const char *lock : {"Caps_Lock", "Num_Lock", "Menu", "Caps_Lock", "Num_Lock", "Menu"}) {
        input.key(lock);
        presses = 0;
        holdKey("4");
        EXPECT_FALSE(waitUntil([&] { return presses > 1; }, longHold)) << lock;
        releaseKey("4");
        EXPECT_EQ(presses, 1) << lock;
    }
    for (const int expected : {2, 3, 4}) {
        input.key("ctrl+alt+4");
        EXPECT_TRUE(waitUntil([&] { return presses == expected; }));
    }
    EXPECT_EQ(QProcess::execute("setxkbmap", {"us", "-option", ""}), 0);
}

TEST_F(HotkeyRegistryTest, ARefusedShortcutSaysWhyAndLeavesTheOthersAlone)
{
    KeyHolder other;
    ASSERT_TRUE(other.grab(keycodeOf4, ctrlAltMask));

    int presses = 0;
    const auto onPressed = [&] { ++presses; };
    const auto results = registry.add({{{"4", ctrlAlt}, onPressed},
                                       {{"5", ctrlAlt}, onPressed},
                                       {{"5", ctrlAlt}, onPressed},
                                       {{"F21", {}}, onPressed}});
    ASSERT_EQ(results.size(), 4u);
    EXPECT_EQ(results[0].error(), HotkeyError::takenByAnotherProgram);
    EXPECT_TRUE(results[1]);
    EXPECT_EQ(results[2].error(), HotkeyError::alreadyRegistered);
    EXPECT_EQ(results[3].error(), HotkeyError::unknownKey);

    input.key("ctrl+alt+4");
    input.key("ctrl+alt+5");
    EXPECT_TRUE(waitUntil([&] { return presses > 0; }));
    EXPECT_EQ(presses, 1);
}

TEST_F(HotkeyRegistryTest, AHandleGivesItsKeyBack)
{
    KeyHolder other;
    int presses = 0;
    auto handle = count(presses);
    EXPECT_FALSE(other.grab(keycodeOf4, ctrlAltMask));
    handle = count(presses, {"5", ctrlAlt});
    EXPECT_TRUE(waitUntil([&] { return other.grab(keycodeOf4, ctrlAltMask); }));
}

TEST_F(HotkeyRegistryTest, APressedKeyLeavesTheKeyboardToOthers)
{
    ASSERT_EQ(QProcess::execute("xset", {"r", "off"}), 0);
    KeyHolder other;
    int presses = 0;
    const auto handle = count(presses);
    holdKey("4");
    EXPECT_TRUE(waitUntil([&] { return presses == 1; }));
    EXPECT_TRUE(other.canTakeKeyboard());
    releaseKey("4");
}

TEST_F(HotkeyRegistryTest, AnOverlayTakesTheKeyboardAndTheSameShortcutClosesIt)
{
    KeyHolder other;
    QWindow overlay;
    overlay.setFlags(Qt::BypassWindowManagerHint);
    overlay.resize(200, 100);
    int presses = 0;
    bool hasKeyboard = false;
    const auto handle = registry.add({"4", ctrlAlt}, [&] {
        ++presses;
        QThread::msleep(100); // taking a picture, while the held key repeats
        overlay.setVisible(!overlay.isVisible());
        if (overlay.isVisible())
            hasKeyboard = overlay.setKeyboardGrabEnabled(true);
    });
    ASSERT_TRUE(handle);

    for (const int expected : {1, 2, 3}) {
        holdKey("4");
        EXPECT_TRUE(waitUntil([&] { return presses == expected; })) << expected;
        EXPECT_FALSE(waitUntil([&] { return presses > expected; }, longHold)) << expected;
        EXPECT_EQ(overlay.isVisible(), expected % 2 == 1);
        EXPECT_TRUE(hasKeyboard);
        releaseKey("4");
        EXPECT_EQ(other.canTakeKeyboard(), !overlay.isVisible());
    }
}

TEST_F(HotkeyRegistryTest, AMenuKeepsItsEscape)
{
    QMenu menu;
    menu.addAction("One");
    int shortcuts = 0;
    int escapes = 0;
    const auto shortcut = count(shortcuts, {"4", HotkeyModifiers::command});
    const auto escape = count(escapes, {"ESC", {}});
    menu.popup({50, 50});
    ASSERT_TRUE(waitUntil([&] { return menu.isVisible(); }));
    input.key("ctrl+4");
    EXPECT_TRUE(waitUntil([&] { return shortcuts == 1; }));
    input.key("Escape");
    EXPECT_TRUE(waitUntil([&] { return !menu.isVisible(); }));
    EXPECT_EQ(escapes, 0);
    input.key("Escape");
    EXPECT_TRUE(waitUntil([&] { return escapes == 1; }));
}

TEST_F(HotkeyRegistryTest, FollowsNumLockToAnotherModifier)
{
    int presses = 0;
    const auto handle = count(presses);
    ASSERT_EQ(QProcess::execute("xmodmap", {"-e", "clear mod2", "-e", "add mod3 = Num_Lock"}), 0);
    input.key("Num_Lock");
    EXPECT_TRUE(waitUntil([&] {
        input.key("ctrl+alt+4");
        return presses > 0;
    }));
    input.key("Num_Lock");
    EXPECT_EQ(QProcess::execute("xmodmap", {"-e", "clear mod3", "-e", "add mod2 = Num_Lock"}), 0);
}

}
