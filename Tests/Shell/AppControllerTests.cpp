#include "Controller/AppController.h"
#include "Session/AutostartEntry.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Support/KeyHolder.h"
#include "Support/VirtualDesktop.h"
#include "Support/WaitUntil.h"

#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <QTemporaryDir>

#include <gmock/gmock.h>

using namespace duzedi;
using namespace duzedi::testing;

namespace {

QString configFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/Ruzidizo";
}

TEST(AppController, AChangeIsAppliedPublishedAndThereAfterARestart)
{
    {
        AppController controller;
        int published = 0;
        QObject::connect(&controller, &AppController::preferencesChanged, [&] { ++published; });
        EXPECT_TRUE(controller.updatePreferences([](AppPreferences &preferences) {
            preferences.appLanguage = AppLanguage::german;
            preferences.gifFPS = 12;
        }));
        EXPECT_EQ(published, 1);
        EXPECT_EQ(LocalizationStore::shared().resolvedAppLanguage(), AppLanguage::german);
    }
    const AppController restarted;
    EXPECT_EQ(restarted.preferences().appLanguage, AppLanguage::german);
    EXPECT_EQ(restarted.preferences().gifFPS, 12) << "a migration undid the user's choice";
}

TEST(AppController, AChangeThatCannotBeSavedIsSaidAndNotTakenOver)
{
    AppController controller;
    const AppPreferences before = controller.preferences();
    // A file in the place of the folder: nothing can be written there, not even by root.
    ASSERT_TRUE(QDir().rename(configFolder(), configFolder() + ".away"));
    QFile obstacle(configFolder());
    ASSERT_TRUE(obstacle.open(QIODevice::WriteOnly));

    EXPECT_FALSE(controller.updatePreferences([](AppPreferences &preferences) { preferences.exportAfterCopy = true; }));
    EXPECT_EQ(controller.preferences(), before);
    EXPECT_EQ(controller.lastMessage(), text(L10nKey::messagePreferencesNotSaved));

    obstacle.remove();
    QDir().rename(configFolder() + ".away", configFolder());
}

TEST(AppController, StartingAtLoginCanBeSwitchedOffAndFallsBackWhenItCannotBeSwitchedOn)
{
    const auto entry = AutostartEntry::standard();
    const QString file =
        QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/autostart/ruzidizo.desktop";
    ASSERT_TRUE(entry.write("/usr/bin/ruzidizo"));
    AppController controller;
    EXPECT_TRUE(QFile::exists(file));
    controller.setLaunchAtLoginEnabled(false);
    EXPECT_FALSE(QFile::exists(file));

    // This program isn't installed.
    controller.setLaunchAtLoginEnabled(true);
    EXPECT_FALSE(controller.preferences().launchAtLoginEnabled);
    EXPECT_EQ(controller.lastMessage(), text(L10nKey::messageLaunchAtLoginUpdateFailed));
}

TEST(AppController, AShortcutStartsItsActionAndFollowsThePreferences)
{
    AppController controller;
    int starts = 0;
    controller.shortcuts().setActions({{GlobalHotkeyAction::screenshot, [&] { ++starts; }}});
    auto &input = VirtualDesktop::shared().input();
    input.key("ctrl+alt+4");
    EXPECT_TRUE(waitUntil([&] { return starts == 1; }));

    controller.updatePreferences([](AppPreferences &preferences) { preferences.screenshotHotkey.key = "9"; });
    input.key("ctrl+alt+4");
    input.key("ctrl+alt+9");
    EXPECT_TRUE(waitUntil([&] { return starts == 2; }));

    // While two reasons suspend them, only what both preserve goes on.
    using Reason = GlobalHotkeySuspensionReason;
    controller.shortcuts().suspend(Reason::screenshotEditor, {GlobalHotkeyAction::screenshot});
    input.key("ctrl+alt+9");
    EXPECT_TRUE(waitUntil([&] { return starts == 3; }));
    controller.shortcuts().suspend(Reason::recording);
    bool isThrough = false; // the press before it, too, also when it went to a window of ours
    const auto next = controller.shortcuts().registry().add({"F9", {}}, [&] { isThrough = true; });
    input.key("ctrl+alt+9");
    input.key("F9");
    ASSERT_TRUE(waitUntil([&] { return isThrough; }));
    EXPECT_EQ(starts, 3);
    controller.shortcuts().resume(Reason::recording);
    input.key("ctrl+alt+9");
    EXPECT_TRUE(waitUntil([&] { return starts == 4; }));
    controller.tearDown();
    EXPECT_EQ(starts, 4);
}

TEST(AppController, AShortcutOfAnotherProgramIsToldAndTakenAsSoonAsItIsFree)
{
    auto other = std::make_unique<KeyHolder>();
    constexpr std::uint8_t keycodeOf4 = 13;
    ASSERT_TRUE(other->grab(keycodeOf4, XCB_MOD_MASK_CONTROL | XCB_MOD_MASK_1));
    AppController controller;
    int starts = 0;
    controller.shortcuts().setActions({{GlobalHotkeyAction::screenshot, [&] { ++starts; }}});
    controller.updatePreferences([](AppPreferences &preferences) { preferences.screenshotHotkey.key = "4"; });
    const QString message = controller.lastMessage();
    EXPECT_TRUE(message.contains("Ctrl+Alt+4")) << message.toStdString();

    // The editor's turn: nothing is tried, and nothing new told.
    using Reason = GlobalHotkeySuspensionReason;
    int messages = 0;
    QObject::connect(&controller, &AppController::lastMessageChanged, [&] { ++messages; });
    controller.shortcuts().suspend(Reason::screenshotEditor);
    controller.shortcuts().resume(Reason::screenshotEditor);
    EXPECT_EQ(messages, 0);

    other.reset();
    EXPECT_TRUE(waitUntil([&] { return controller.lastMessage().isEmpty(); }));
    VirtualDesktop::shared().input().key("ctrl+alt+4");
    EXPECT_TRUE(waitUntil([&] { return starts == 1; }));
    EXPECT_EQ(messages, 1);
}

TEST(AppController, ExpiredItemsGoUnlessThePreferencesAreDamagedAndTheUserHasNotSaidHowLongToKeepThem)
{
    QTemporaryDir exports;
    QFile capture(exports.filePath("old.png"));
    ASSERT_TRUE(capture.open(QIODevice::WriteOnly));
    capture.close();
    VisualMemoryItem item;
    item.url = QUrl::fromLocalFile(capture.fileName());
    item.id = capture.fileName();
    item.createdAt.seconds = Date::now().seconds - 400.0 * 24 * 3600;
    VisualMemoryStore().upsert(item);

    const QString key = "ruzidizo.preferences";
    const auto stored = UserDefaults::standard().data(key);
    ASSERT_TRUE(UserDefaults::standard().set(key, QByteArray("{\"saveLogsEnabled\": \"perhaps\"}")));
    {
        AppController damaged;
        damaged.rememberInPreferences([](AppPreferences &preferences) { preferences.gifFPS = 12; });
        EXPECT_EQ(damaged.preferences().gifFPS, 12);
        VisualMemoryItem another = item;
        another.url = QUrl::fromLocalFile(exports.filePath("older.png"));
        another.id = another.url.path();
        damaged.library().record(another);
        EXPECT_TRUE(waitUntil([&] { return damaged.library().items().size() == 2; }));
        EXPECT_TRUE(PreferencesStore(UserDefaults::standard()).read().isDamaged);

        damaged.updatePreferences([](AppPreferences &preferences) { preferences.gifFPS = 15; });
        EXPECT_TRUE(damaged.library().keepsEverything());
        damaged.updatePreferences([](AppPreferences &preferences) {
            preferences.screenshotRetentionPeriod = VisualMemoryRetentionPeriod::oneYear;
        });
        EXPECT_TRUE(waitUntil([&] { return damaged.library().items().isEmpty(); }));
    }
    ASSERT_TRUE(capture.open(QIODevice::WriteOnly));
    capture.close();
    VisualMemoryStore().upsert(item);
    ASSERT_TRUE(UserDefaults::standard().set(key, stored.value_or("{}")));
    {
        const AppController sound;
    }
    EXPECT_TRUE(VisualMemoryStore().load().items.isEmpty());
}

}
