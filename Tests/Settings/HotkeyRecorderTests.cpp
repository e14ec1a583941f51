#include "Settings.h"

#include "Settings/Hotkeys/HotkeyRecorder.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Support/KeyHolder.h"
#include "Support/OtherProgram.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <gtest/gtest.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

const HotkeyRecordTarget screenshot = GlobalHotkeyAction::screenshot;

struct HotkeyRecording : ::testing::Test {
    Settings settings;
    HotkeyRecorder *recorder = nullptr;
    DesktopInput &input = VirtualDesktop::shared().input();

    void SetUp() override
    {
        LocalizationStore::shared().apply(AppLanguage::english);
        settings.window.open(SettingsCardKind::hotkeys);
        ASSERT_TRUE(waitUntil([&] { return settings.window.isActiveWindow(); }));
        recorder = settings.window.findChild<HotkeyRecorder *>();
        recorder->toggle(screenshot);
        ASSERT_TRUE(settings.hotkeysRest);
    }

    [[nodiscard]] QString hotkey() const { return settings.preferences.screenshotHotkey.displayValue(); }
    [[nodiscard]] bool waitForMessage(const QString &part)
    {
        return waitUntil([&] { return recorder->message().contains(part); });
    }
    [[nodiscard]] bool waitForEnd()
    {
        return waitUntil([&] { return !settings.hotkeysRest && !recorder->isRecording(screenshot); });
    }
};

TEST_F(HotkeyRecording, TakesTheNextKeysAndRestsUntilTheyAreUp)
{
    input.key("Control_L");
    EXPECT_TRUE(waitForMessage("Add a letter"));
    input.key("ctrl+alt+7");
    EXPECT_TRUE(waitForMessage("already used"));

    input.keyDown("Control_L");
    input.keyDown("F8");
    ASSERT_TRUE(waitUntil([&] { return hotkey() == "Ctrl+F8"; }));
    EXPECT_FALSE(recorder->isRecording(screenshot));
    EXPECT_TRUE(settings.hotkeysRest) << "a held key would take a screenshot at once";
    input.keyUp("F8");
    input.keyUp("Control_L");
    EXPECT_TRUE(waitForEnd());
}

TEST_F(HotkeyRecording, EscapeCancels)
{
    input.key("Escape");
    EXPECT_TRUE(waitForEnd());
    EXPECT_EQ(hotkey(), "Ctrl+Alt+4");
}

TEST_F(HotkeyRecording, RefusesWhatAnotherProgramHas)
{
    KeyHolder other;
    ASSERT_TRUE(other.grab(75, XCB_MOD_MASK_CONTROL)); // F9
    input.key("ctrl+F9");
    EXPECT_TRUE(waitForMessage("Ctrl+F9 is reserved"));
    EXPECT_EQ(hotkey(), "Ctrl+Alt+4");
}

TEST_F(HotkeyRecording, EndsWhenTheUserGoesToAnotherProgram)
{
    const OtherProgram program({.pixels = {20, 20, 200, 200}, .decorated = true});
    input.click({100, 100});
    EXPECT_TRUE(waitForEnd());
    EXPECT_TRUE(KeyHolder().canTakeKeyboard()) << "nobody could type any more";
}

}
