#include "Hotkeys/HotkeyRecordingEventTap.h"
#include "Hotkeys/HotkeyRegistry.h"

#include "Support/KeyHolder.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QPushButton>
#include <QShortcut>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using ::testing::ElementsAre;

namespace {

TEST(HotkeyRecording, HearsEveryKeyOnceAndBeforeAnyoneElse)
{
    KeyHolder other;
    ASSERT_TRUE(other.grab(13, XCB_MOD_MASK_CONTROL | XCB_MOD_MASK_1)); // Ctrl+Alt+4
    int others = 0;
    HotkeyRegistry registry;
    const auto handle = registry.add({"5", HotkeyModifiers::command}, [&] { ++others; });
    QPushButton window("Record");
    const QShortcut shortcut(QKeySequence("Ctrl+W"), &window, [&] { ++others; });
    window.show();
    ASSERT_TRUE(waitUntil([&] { return window.isActiveWindow(); }));

    QStringList heard;
    HotkeyRecordingEventTap tap(registry);
    tap.onHotkey = [&](const HotkeyConfiguration &hotkey) {
        heard << QString("%1 %2").arg(hotkey.key).arg(hotkey.modifiers.rawValue);
    };
    tap.onModifierOnly = [&] { heard << "modifier"; };
    tap.onUnsupportedKey = [&] { heard << "unsupported"; };
    EXPECT_TRUE(tap.start());

    auto &input = VirtualDesktop::shared().input();
    for (const char *stroke : {"ctrl+alt+4", "ctrl+5", "ctrl+w", "super+shift+F5", "Shift_L", "Menu", "space"})
        input.key(stroke);
    EXPECT_TRUE(waitUntil([&] { return heard.size() >= 7; }));
    EXPECT_THAT(heard, ElementsAre("4 5", "5 1", "W 1", "F5 10", "modifier", "unsupported", "SPACE 0"));
    EXPECT_EQ(others, 0);

    tap.stop();
    input.key("ctrl+5");
    input.key("ctrl+w");
    EXPECT_TRUE(waitUntil([&] { return others == 2; }));
    EXPECT_EQ(heard.size(), 7);
}

}
