#include "Controller/AppController.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QDir>
#include <QFile>
#include <QStandardPaths>

#include <gmock/gmock.h>

using namespace duzedi;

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

TEST(AppController, StartingAtLoginFollowsTheSwitchAndFallsBackWhenItFails)
{
    const QString autostart = QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/autostart";
    const QString entry = autostart + "/ruzidizo.desktop";
    AppController controller;
    EXPECT_TRUE(QFile::exists(entry));
    controller.setLaunchAtLoginEnabled(false);
    EXPECT_FALSE(QFile::exists(entry));

    QDir(autostart).removeRecursively();
    QFile obstacle(autostart);
    ASSERT_TRUE(obstacle.open(QIODevice::WriteOnly));
    controller.setLaunchAtLoginEnabled(true);
    EXPECT_FALSE(controller.preferences().launchAtLoginEnabled);
    EXPECT_EQ(controller.lastMessage(), text(L10nKey::messageLaunchAtLoginUpdateFailed));
    obstacle.remove();
}

}
