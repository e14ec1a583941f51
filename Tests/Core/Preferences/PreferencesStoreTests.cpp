#include "Preferences/PreferencesStore.h"

#include "Storage/Files.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <limits>

using namespace duzedi;

namespace {

struct StoredPreferences : testing::Test {
    QTemporaryDir folder;
    QString path = folder.filePath(QStringLiteral("defaults.json"));
    UserDefaults defaults{path};
    PreferencesStore store{defaults};
    AppPreferences french = [] {
        AppPreferences preferences;
        preferences.appLanguage = AppLanguage::french;
        return preferences;
    }();
};

}

TEST_F(StoredPreferences, aFailedSaveKeepsTheEarlierValue)
{
    EXPECT_EQ(store.load(), AppPreferences());
    EXPECT_FALSE(store.isDamaged());
    ASSERT_TRUE(store.save(french));

    AppPreferences endless;
    endless.gifFPS = std::numeric_limits<double>::infinity();
    EXPECT_FALSE(store.save(endless));
    EXPECT_EQ(PreferencesStore(defaults).load(), french);
}

TEST_F(StoredPreferences, undecodableSettingsAreToldFromNoneAndKept)
{
    const QByteArray damaged = R"({"appLanguage": "klingon", "screenshotRetentionPeriod": "unlimited"})";
    ASSERT_TRUE(defaults.set("ruzidizo.preferences", damaged));
    EXPECT_EQ(store.load(), AppPreferences());
    EXPECT_TRUE(store.isDamaged());

    // Bringing defaults up to date must not end the warning.
    store.loadUpToDate();
    EXPECT_TRUE(store.isDamaged());

    ASSERT_TRUE(store.save(french));
    EXPECT_FALSE(store.isDamaged());
    EXPECT_EQ(defaults.data("ruzidizo.preferences.damaged"), damaged);
}

TEST_F(StoredPreferences, settingsLostWithTheirFileAreNotTakenForAFirstStart)
{
    ASSERT_TRUE(replaceFile(path, "{\"ruzidizo.pref"));
    ASSERT_TRUE(defaults.set("ruzidizo.didShowWelcomeWindow", true));
    EXPECT_TRUE(store.isDamaged());
    ASSERT_TRUE(store.save(french));
    EXPECT_FALSE(store.isDamaged());
}

TEST_F(StoredPreferences, aLaterChoiceOfAnEarlierDefaultStays)
{
    AppPreferences earlier;
    earlier.gifFPS = 10;
    ASSERT_TRUE(store.save(earlier));
    EXPECT_EQ(store.loadUpToDate().gifFPS, 20);
    EXPECT_EQ(store.load().gifFPS, 20);

    ASSERT_TRUE(store.save(earlier));
    EXPECT_EQ(store.loadUpToDate().gifFPS, 10);
}
