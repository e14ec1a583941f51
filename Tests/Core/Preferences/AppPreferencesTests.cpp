#include "Preferences/AppPreferencesJson.h"
#include "Preferences/PreferencesMigrations.h"

#include <QDir>
#include <QSet>

#include <gtest/gtest.h>

using namespace duzedi;
using Period = VisualMemoryRetentionPeriod;

namespace {

QJsonObject stored(const AppPreferences &preferences)
{
    return parseJson(encodeJson(preferences).value()).value().toObject();
}

tl::expected<AppPreferences, JsonError> read(const char *text)
{
    return decodeJson<AppPreferences>(QByteArray(text));
}

// Another value of the same type, for any member.
void alter(bool &value)
{
    value = !value;
}
void alter(double &value)
{
    value += 1.25;
}
void alter(QString &value)
{
    value += QStringLiteral("é");
}
void alter(HotkeyConfiguration &value)
{
    value = {value.key + QStringLiteral("x"), {value.modifiers.rawValue + 16}};
}
void alter(LongshotCropOptions &value)
{
    value.ignoreBottomFixedBar = false;
}
void alter(LongshotConfig &value)
{
    value = {LongshotSpeed::fast, 0, -1, 0.5, 9};
}
void alter(SelectionAssistantPreferences &value)
{
    value = {false, true, true, false};
}
void alter(RememberedSelectionArea &value)
{
    value = {4000000000U, {-1.5, 2, 3, 4}};
}
void alter(BackgroundComposition &value)
{
    value.appliedTemplateID = BackgroundTemplatePreset::xPost;
}
void alter(SavedBackgroundPreset &value)
{
    value = {"id", "name", {}};
}
void alter(RecordingOptions &value)
{
    value.outputFormat = RecordingOutputFormat::mov;
}
template <typename Enum>
requires std::is_enum_v<Enum>
void alter(Enum &value)
{
    value = value == Enum{} ? allCases<Enum>().back() : Enum{};
}
template <typename T>
void alter(std::optional<T> &value)
{
    alter(value.emplace());
}
template <typename T>
void alter(std::vector<T> &value)
{
    alter(value.emplace_back());
}
void alter(QStringList &value)
{
    value.append(QStringLiteral("#ff0000"));
}

}

TEST(AppPreferences, everyFieldIsStoredUnderItsOwnKey)
{
    const AppPreferences defaults;
    EXPECT_EQ(stored(defaults).size(), 62); // twelve fields start absent
    EXPECT_EQ(read("{}"), defaults);

    QSet<QString> keys;
    const auto check = [&](const auto &field) {
        AppPreferences changed;
        alter(changed.*field.member);
        ASSERT_NE(changed, defaults) << field.key;
        EXPECT_EQ(decodeJson<AppPreferences>(encodeJson(changed).value()), changed) << field.key;
        EXPECT_NE(stored(changed).value(QLatin1String(field.key)), stored(defaults).value(QLatin1String(field.key)))
            << field.key;
        keys.insert(QLatin1String(field.key));
    };
    std::apply([&](const auto &...field) { (check(field), ...); }, jsonFields(&defaults));
    EXPECT_EQ(keys.size(), 74);
}

TEST(AppPreferences, missingKeysTakeDefaultsAndBadOnesFailAll)
{
    const auto some = read(R"({"appLanguage": "ja", "gifFPS": null, "fromTomorrow": [], "gifMaxDuration": 5})");
    ASSERT_TRUE(some);
    EXPECT_EQ(some->appLanguage, AppLanguage::japanese);
    EXPECT_EQ(some->gifFPS, 20);
    EXPECT_EQ(some->gifMaxDuration, 5);
    for (const char *text :
         {"[]", R"({"appLanguage": "JA"})", R"({"launchAtLoginEnabled": "true"})",
          R"({"longshotConfig": {"speed": "fast"}})", R"({"savedBackgroundPresets": [{"id": "a"}]})"})
        EXPECT_FALSE(read(text)) << text;
}

TEST(AppPreferences, theOlderGeneralPeriodReachesCapturesOnly)
{
    const auto preferences = read(R"({"captureRetentionPeriod": "oneYear", "gifRetentionPeriod": "oneDay"})");
    ASSERT_TRUE(preferences);
    EXPECT_EQ(preferences->screenshotRetentionPeriod, Period::oneYear);
    EXPECT_EQ(preferences->longshotRetentionPeriod, Period::oneYear);
    EXPECT_EQ(preferences->videoRetentionPeriod, Period::oneYear);
    EXPECT_EQ(preferences->gifRetentionPeriod, Period::oneDay);
    EXPECT_EQ(preferences->clipboardTextRetentionPeriod, Period::oneWeek);
    EXPECT_EQ(preferences->clipboardImageRetentionPeriod, Period::oneMonth);
}

TEST(AppPreferences, migrationsReplaceOnlyEarlierDefaults)
{
    AppPreferences preferences;
    preferences.screenshotHotkey.modifiers = {3};
    preferences.longshotHotkey.modifiers = {7};
    preferences.editorCopyHotkey = {"c", {3}};
    preferences.autoHideDesktopIconsForScreenshot = true;
    preferences.autoHideDesktopIconsForLongshot = true;
    EXPECT_TRUE(migrateSystemShortcutConflictingDefaultHotkeys(preferences));
    EXPECT_EQ(preferences.screenshotHotkey, AppPreferences().screenshotHotkey);
    EXPECT_EQ(preferences.longshotHotkey.modifiers.rawValue, 7);
    EXPECT_FALSE(migrateSystemShortcutConflictingDefaultHotkeys(preferences));
    EXPECT_FALSE(migrateLegacyEditorCopyDefaultHotkey(preferences));
    EXPECT_FALSE(migrateLegacyDesktopAutoHideDefaultsToOptIn(preferences));
    EXPECT_FALSE(migrateLegacyGIFFrameRateForSmoothPlayback(preferences));

    preferences.editorCopyHotkey.key = "C";
    preferences.autoHideDesktopIconsForGIFRegion = true;
    preferences.gifFPS = 19.5;
    EXPECT_TRUE(migrateLegacyEditorCopyDefaultHotkey(preferences));
    EXPECT_EQ(preferences.editorCopyHotkey, AppPreferences().editorCopyHotkey);
    EXPECT_TRUE(migrateLegacyDesktopAutoHideDefaultsToOptIn(preferences));
    EXPECT_FALSE(preferences.autoHideDesktopIconsForScreenshot);
    EXPECT_TRUE(migrateLegacyGIFFrameRateForSmoothPlayback(preferences));
    EXPECT_EQ(preferences.gifFPS, 20);
}

TEST(AppPreferences, theExportFolderIsAlwaysAbsolute)
{
    const AppPreferences defaults;
    EXPECT_TRUE(QDir::isAbsolutePath(defaults.exportDirectory));
    const std::pair<QString, QString> cases[] = {
        {"~/Shots", QDir::homePath() + "/Shots"},
        {"~", QDir::homePath()},
        {"~root/a", "/root/a"},
        {"/srv/a b", "/srv/a b"},
        {"", defaults.exportDirectory},
        {"Shots", defaults.exportDirectory},
        {"~nobody-here/a", defaults.exportDirectory},
    };
    for (const auto &[typed, expected] : cases) {
        AppPreferences preferences;
        preferences.exportDirectory = typed;
        EXPECT_EQ(preferences.exportDirectoryPath(), expected);
    }
}
