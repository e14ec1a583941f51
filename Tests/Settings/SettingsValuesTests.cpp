#include "Settings/ByteCountText.h"
#include "Settings/Hotkeys/HotkeyRefusal.h"
#include "Settings/LegalDocumentWindow.h"
#include "Settings/SettingsSearchPolicy.h"
#include "Shell/Texts/LocalizationStore.h"

#include <algorithm>
#include <gmock/gmock.h>

using namespace duzedi;
using ::testing::ElementsAre;
using Card = SettingsCardKind;

namespace {

class SettingsValues : public ::testing::Test {
protected:
    void SetUp() override { LocalizationStore::shared().apply(AppLanguage::english); }
    void TearDown() override { LocalizationStore::shared().apply(AppLanguage::english); }
};

TEST_F(SettingsValues, ASearchFindsEachCardByTheWordsThatPeopleTry)
{
    const QLocale before;
    QLocale::setDefault(QLocale(QLocale::Turkish)); // whose "I" has another small letter
    struct Case {
        AppLanguage language;
        const char *query;
        Card card;
    };
    using Language = AppLanguage;
    for (const Case &c :
         {Case{Language::english, "translat", Card::language}, Case{Language::english, "Dark Mode", Card::appearance},
          Case{Language::english, "privacy", Card::permissions}, Case{Language::english, "new version", Card::updates},
          Case{Language::english, " magnifier ", Card::selection},
          Case{Language::english, "startup", Card::captureExperience},
          Case{Language::english, "preview", Card::floatingThumbnail},
          Case{Language::english, "scroll", Card::longshot}, Case{Language::english, "gif", Card::gif},
          Case{Language::english, "GIF", Card::visualMemoryRetention}, Case{Language::english, "hotkey", Card::hotkeys},
          Case{Language::english, "opacity", Card::pinnedMouse},
          Case{Language::english, "directory", Card::exportFolder}, Case{Language::english, "debug", Card::logs},
          Case{Language::english, "disk space", Card::visualMemoryRetention},
          Case{Language::english, "quit", Card::about},
          Case{Language::german, "papierkorb", Card::visualMemoryRetention},
          Case{Language::simplifiedChinese, "开机启动", Card::captureExperience},
          Case{Language::tibetan, "gif", Card::gif}}) {
        LocalizationStore::shared().apply(c.language);
        const auto found = SettingsSearchPolicy::visibleCards(SettingsCategory::about, QString::fromUtf8(c.query));
        EXPECT_TRUE(std::find(found.begin(), found.end(), c.card) != found.end()) << c.query;
        EXPECT_LT(found.size(), 7U) << c.query << " finds nearly everything";
    }
    QLocale::setDefault(before);
}

TEST_F(SettingsValues, WithoutAQueryTheCategoryIsShown)
{
    EXPECT_THAT(SettingsSearchPolicy::visibleCards(SettingsCategory::overview, " \t\n"),
                ElementsAre(Card::permissions, Card::language, Card::appearance));
    EXPECT_TRUE(SettingsSearchPolicy::visibleCards(SettingsCategory::overview, "xyzzy").empty());
}

TEST_F(SettingsValues, RefuseShortcutsThatWouldGetInTheWay)
{
    constexpr auto ctrl = HotkeyModifiers::command;
    constexpr auto alt = HotkeyModifiers::option;
    constexpr auto shift = HotkeyModifiers::shift;
    const HotkeyRecordTarget screenshot = GlobalHotkeyAction::screenshot;
    const HotkeyRecordTarget copy = EditorHotkeyAction::copy;
    const HotkeyRecordTarget fullScreen = SelectionFullScreen();
    struct Case {
        HotkeyRecordTarget target;
        HotkeyConfiguration hotkey;
        const char *refusal; // a part of it
    };
    for (const Case &c : {
             Case{screenshot, {"9", ctrl | alt}, ""},
             Case{screenshot, {"4", ctrl | alt}, ""}, // its own
             Case{screenshot, {"F9", {}}, ""},
             Case{screenshot, {"A", {}}, "Add Ctrl"},
             Case{screenshot, {"A", shift}, "Add Ctrl"},
             Case{screenshot, {"F", {}}, "Add Ctrl"},
             Case{screenshot, {"3", ctrl | alt | shift}, "Ctrl+Alt+Shift+3 is reserved"},
             Case{screenshot, {"7", ctrl | alt}, "Quick"},
             Case{screenshot, {"A", ctrl}, "Select Full Screen"},
             Case{copy, {"4", ctrl | alt}, ""}, // the editor has its own
             Case{copy, {"4", ctrl | shift}, ""},
             Case{copy, {"S", ctrl}, "Save"},
             Case{fullScreen, {"S", ctrl}, ""},
             Case{fullScreen, {"M", ctrl | alt}, "Open Menu"},
         }) {
        const QString refusal = hotkeyRefusal(c.target, c.hotkey, AppPreferences()).value_or(QString());
        EXPECT_TRUE(*c.refusal ? refusal.contains(c.refusal) : refusal.isEmpty())
            << c.hotkey.displayValue().toStdString() << ": " << refusal.toStdString();
    }
}

TEST_F(SettingsValues, TheLegalDocumentsAreThere)
{
    for (const LegalDocument &document : {LegalDocument::privacyPolicy(), LegalDocument::userAgreement()})
        EXPECT_TRUE(document.read().value_or(QString()).contains("Ruzidizo")) << document.fileName.toStdString();
    EXPECT_FALSE((LegalDocument{L10nKey::legalPrivacyPolicyTitle, "nowhere.md"}.read()));
}

TEST_F(SettingsValues, SizesAreShortAndNeverInBytes)
{
    const QLocale english(QLocale::English);
    EXPECT_EQ(byteCountText(0, ByteUnit::megabyte, english), "0 MB");
    EXPECT_EQ(byteCountText(640'400, ByteUnit::kilobyte, english), "640 KB");
    EXPECT_EQ(byteCountText(999'999, ByteUnit::kilobyte, english), "1 MB");
    EXPECT_EQ(byteCountText(12'345'678, ByteUnit::kilobyte, english), "12.3 MB");
    EXPECT_EQ(byteCountText(3'000'000'000, ByteUnit::megabyte, english), "3 GB");
    EXPECT_EQ(byteCountText(1'234'567'890'123, ByteUnit::megabyte, QLocale(QLocale::German)), "1.234,57 GB");
}

}
