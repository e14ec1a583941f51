#include "Shell/Hotkeys/HotkeyManager.h"
#include "Shell/Hotkeys/HotkeyValidation.h"

#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QLineEdit>
#include <QTextEdit>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;
using ::testing::ElementsAre;

namespace {

class HotkeyManagerTest : public ::testing::Test {
protected:
    HotkeyManagerTest() { manager.setEnabledActions(all); }

    /// Presses each shortcut and answers what was called; Ctrl+Alt+Shift+Z tells that all presses are through.
    QStringList press(std::initializer_list<const char *> strokes)
    {
        calls.clear();
        bool isDone = false;
        const auto modifiers = HotkeyModifiers::command | HotkeyModifiers::option | HotkeyModifiers::shift;
        const auto last = registry.add({"Z", modifiers}, [&] { isDone = true; });
        for (const char *stroke : strokes)
            input.key(stroke);
        input.key("ctrl+alt+shift+z");
        EXPECT_TRUE(waitUntil([&] { return isDone; }));
        return calls;
    }

    const std::set<GlobalHotkeyAction> all = [] {
        const auto actions = allCases<GlobalHotkeyAction>();
        return std::set(actions.begin(), actions.end());
    }();
    QStringList calls;
    HotkeyWindowRule rule = HotkeyWindowRule::unlessTyping;
    AppPreferences preferences;
    HotkeyRegistry registry;
    HotkeyManager manager{registry,
                          {[this](GlobalHotkeyAction action) { calls << rawValue(action); },
                           [this] { calls << "escape"; }, [this](const QWidget &) { return rule; }},
                          preferences};
    DesktopInput &input = VirtualDesktop::shared().input();
};

TEST_F(HotkeyManagerTest, FollowsThePreferences)
{
    EXPECT_THAT(press({"ctrl+alt+4", "ctrl+alt+1", "ctrl+alt+l"}),
                ElementsAre("screenshot", "longshot", "visualLibrary"));

    std::swap(preferences.screenshotHotkey, preferences.longshotHotkey);
    manager.reload(preferences);
    EXPECT_THAT(press({"ctrl+alt+4", "ctrl+alt+1"}), ElementsAre("longshot", "screenshot"));

    // The earlier action gets a shortcut that a later one has had until now.
    preferences.screenshotHotkey = preferences.visualLibraryHotkey;
    manager.reload(preferences);
    EXPECT_THAT(press({"ctrl+alt+1", "ctrl+alt+l"}), ElementsAre("screenshot"));
}

TEST_F(HotkeyManagerTest, LeavesWhatIsNotEnabledToOtherProgramsButForEscape)
{
    manager.setPinnedScreenshotEscapeEnabled(true);
    manager.setEnabledActions({GlobalHotkeyAction::screenshot});
    manager.reload(preferences);
    EXPECT_THAT(press({"ctrl+alt+4", "ctrl+alt+1", "Escape"}), ElementsAre("screenshot", "escape"));
    manager.setEnabledActions(all);
    manager.setPinnedScreenshotEscapeEnabled(false);
    EXPECT_THAT(press({"ctrl+alt+1", "Escape"}), ElementsAre("longshot"));
    manager.tearDown();
    EXPECT_THAT(press({"ctrl+alt+1"}), ElementsAre());
}

TEST_F(HotkeyManagerTest, LeavesSomeoneWhoTypesAlone)
{
    QWidget window;
    QLineEdit line(&window);
    QTextEdit text(&window);
    window.resize(400, 300);
    window.show();
    ASSERT_TRUE(waitUntil([&] { return window.isActiveWindow(); }));

    const auto actsWith = [&](QWidget &focus) {
        focus.setFocus();
        return !press({"ctrl+alt+4"}).isEmpty();
    };
    EXPECT_FALSE(actsWith(line));
    EXPECT_FALSE(actsWith(text));
    text.setReadOnly(true);
    EXPECT_TRUE(actsWith(text));
    rule = HotkeyWindowRule::never;
    EXPECT_FALSE(actsWith(text));
    rule = HotkeyWindowRule::always;
    EXPECT_TRUE(actsWith(line));
}

TEST(HotkeyValidation, FindsTheOtherActionWithTheShortcut)
{
    using Action = GlobalHotkeyAction;
    const AppPreferences preferences;
    const auto ctrlAlt = HotkeyModifiers::command | HotkeyModifiers::option;
    const std::pair<HotkeyConfiguration, std::optional<Action>> cases[] = {
        {preferences.longshotHotkey, Action::longshot},
        {preferences.screenshotHotkey, std::nullopt}, // its own
        {{" l", ctrlAlt}, Action::visualLibrary},
        {{"L", ctrlAlt | HotkeyModifiers::shift}, std::nullopt},
        {{" ", ctrlAlt}, std::nullopt},
        {preferences.editorCopyHotkey, std::nullopt},
    };
    for (const auto &[proposed, conflict] : cases)
        EXPECT_EQ(HotkeyValidation::conflictingAction(Action::screenshot, proposed, preferences), conflict)
            << proposed.key.toStdString();
    EXPECT_EQ(HotkeyValidation::conflictingAction(EditorHotkeyAction::pin, preferences.editorCopyHotkey, preferences),
              EditorHotkeyAction::copy);
}

TEST(HotkeyValidation, ReservesTheScreenshotShortcutsOfTheSystem)
{
    const auto ctrlShift = HotkeyModifiers::command | HotkeyModifiers::shift;
    EXPECT_TRUE(HotkeyValidation::isSystemReservedScreenshotShortcut({"4", ctrlShift}));
    EXPECT_TRUE(HotkeyValidation::isSystemReservedScreenshotShortcut({"3", ctrlShift | HotkeyModifiers::control}));
    EXPECT_FALSE(HotkeyValidation::isSystemReservedScreenshotShortcut({"4", HotkeyModifiers::command}));
    EXPECT_FALSE(HotkeyValidation::isSystemReservedScreenshotShortcut({"6", ctrlShift}));
}

}
