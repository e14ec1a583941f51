#include "Preferences/PreferencesStore.h"

#include "Storage/Files.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <limits>

using namespace duzedi;

namespace {

struct PreferencesFile : testing::Test {
    QTemporaryDir folder;
    QString path = folder.filePath(QStringLiteral("defaults.json"));
    UserDefaults defaults{path};
    PreferencesStore store{defaults};

    static bool noLibrary() { return false; }
    static void chooseFrench(AppPreferences &preferences) { preferences.appLanguage = AppLanguage::french; }
    static void keepScreenshots(AppPreferences &preferences)
    {
        preferences.screenshotRetentionPeriod = VisualMemoryRetentionPeriod::unlimited;
    }
};

}

TEST_F(PreferencesFile, aFailedSaveKeepsTheEarlierValue)
{
    EXPECT_EQ(store.load(), AppPreferences());
    EXPECT_FALSE(store.read().isDamaged);
    const auto french = store.update({}, chooseFrench);
    ASSERT_TRUE(french);

    EXPECT_FALSE(store.update(
        {}, [](AppPreferences &preferences) { preferences.gifFPS = std::numeric_limits<double>::infinity(); }));
    EXPECT_EQ(PreferencesStore(defaults).load(), *french);
}

TEST_F(PreferencesFile, aChangeKeepsWhatAnotherProcessChangedMeanwhile)
{
    const AppPreferences known = store.load();
    ASSERT_TRUE(PreferencesStore(defaults).update({}, keepScreenshots));
    const auto changed = store.update(known, chooseFrench);
    ASSERT_TRUE(changed);
    EXPECT_EQ(changed->screenshotRetentionPeriod, VisualMemoryRetentionPeriod::unlimited);
    EXPECT_EQ(changed->appLanguage, AppLanguage::french);
}

TEST_F(PreferencesFile, damagedSettingsAreKeptAndRetentionIsUnknownUntilTheUserChangesIt)
{
    const QByteArray damaged = R"({"appLanguage": "klingon", "screenshotRetentionPeriod": "unlimited"})";
    ASSERT_TRUE(defaults.set("ruzidizo.preferences", damaged));
    const auto stored = store.loadUpToDate(noLibrary);
    EXPECT_EQ(stored.preferences, AppPreferences());
    EXPECT_TRUE(stored.isDamaged && !stored.isRetentionKnown);
    EXPECT_TRUE(store.read().isDamaged) << "bringing defaults up to date must not end the warning";

    ASSERT_TRUE(store.update({}, chooseFrench));
    EXPECT_EQ(defaults.data("ruzidizo.preferences.damaged"), damaged);
    EXPECT_FALSE(store.loadUpToDate(noLibrary).isDamaged);
    EXPECT_FALSE(store.read().isRetentionKnown);
    ASSERT_TRUE(store.update({}, keepScreenshots));
    EXPECT_TRUE(store.read().isRetentionKnown);
}

TEST_F(PreferencesFile, settingsLostWithTheirFileAreNotTakenForAFirstStart)
{
    ASSERT_TRUE(replaceFile(path, "{\"ruzidizo.pref"));
    ASSERT_TRUE(defaults.set("ruzidizo.didShowWelcomeWindow", true));
    EXPECT_TRUE(store.read().isDamaged);

    ASSERT_TRUE(QFile::remove(path));
    EXPECT_FALSE(store.loadUpToDate([] { return true; }).isRetentionKnown);
    EXPECT_FALSE(store.loadUpToDate(noLibrary).isRetentionKnown) << "at the next start either";

    ASSERT_TRUE(QFile::remove(path));
    EXPECT_TRUE(store.loadUpToDate(noLibrary).isRetentionKnown) << "a first start";
    EXPECT_TRUE(store.loadUpToDate([] { return true; }).isRetentionKnown) << "the library came later";
}

TEST_F(PreferencesFile, aLaterChoiceOfAnEarlierDefaultStays)
{
    const auto chooseEarlierDefault = [](AppPreferences &preferences) { preferences.gifFPS = 10; };
    ASSERT_TRUE(store.update({}, chooseEarlierDefault));
    EXPECT_EQ(store.loadUpToDate(noLibrary).preferences.gifFPS, 20);
    EXPECT_EQ(store.load().gifFPS, 20);

    ASSERT_TRUE(store.update({}, chooseEarlierDefault));
    EXPECT_EQ(store.loadUpToDate(noLibrary).preferences.gifFPS, 10);
}
