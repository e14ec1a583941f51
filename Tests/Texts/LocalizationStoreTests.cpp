#include "Shell/Texts/LocalizationStore.h"
#include "Shell/Texts/SystemLanguages.h"
#include "Shell/Texts/TranslationTargetLanguageResolver.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(LocalizationStore, FindsTheLanguageOfTheSystem)
{
    struct Case {
        QStringList tags;
        AppLanguage expected;
    };
    const Case cases[] = {
        {{}, AppLanguage::english},
        {{"en-US"}, AppLanguage::english},
        {{"en-GB", "fr-FR"}, AppLanguage::french},
        {{"pt-BR", "de-DE"}, AppLanguage::german},
        {{"zh-Hant-HK"}, AppLanguage::traditionalChinese},
        {{"zh-HK"}, AppLanguage::traditionalChinese},
        {{"zh-SG"}, AppLanguage::simplifiedChinese},
        {{"kok-IN"}, AppLanguage::english},
    };
    for (const auto &[tags, expected] : cases) {
        EXPECT_EQ(LocalizationStore::resolveAppLanguage(AppLanguage::system, tags), expected)
            << tags.join(' ').toStdString();
        EXPECT_EQ(LocalizationStore::resolveAppLanguage(AppLanguage::korean, tags), AppLanguage::korean);
    }
}

TEST(LocalizationStore, ChangesEveryTextAtOnce)
{
    QStringList systemLanguages{"en-US"};
    LocalizationStore store([&] { return systemLanguages; });
    QStringList seen;
    QObject::connect(&store, &LocalizationStore::localizationDidChange,
                     [&] { seen.append(store.text(L10nKey::toolbarSave)); });

    store.apply(AppLanguage::german);
    store.apply(AppLanguage::german);
    systemLanguages = {"fr-FR"};
    store.apply(AppLanguage::system);
    systemLanguages = {"en-US"};
    store.apply(AppLanguage::system);
    // The texts stay the same, but the settings show another choice.
    store.apply(AppLanguage::english);

    EXPECT_EQ(seen, QStringList({"Speichern", "Enregistrer", "Save", "Save"}));
}

TEST(SystemLanguages, FollowTheSession)
{
    struct Case {
        const char *language;
        const char *lang;
        QStringList expected;
    };
    const Case cases[] = {
        {"", "zh_TW.UTF-8", {"zh-TW"}},
        {"en_GB:de", "de_DE.UTF-8@euro", {"en-GB", "de"}},
        {"de", "C.UTF-8", {}},
        {"", "", {}},
    };
    qunsetenv("LC_ALL");
    qunsetenv("LC_MESSAGES");
    for (const auto &[language, lang, expected] : cases) {
        qputenv("LANGUAGE", language);
        qputenv("LANG", lang);
        EXPECT_EQ(systemLanguages(), expected) << language << ' ' << lang;
    }
}

TEST(TranslationTarget, FollowsTheInterface)
{
    using TranslationTargetLanguageResolver::resolvedPreference;
    using Target = TranslationTargetLanguage;
    EXPECT_EQ(resolvedPreference(Target::automatic, AppLanguage::korean), Target::korean);
    EXPECT_EQ(resolvedPreference(Target::automatic, AppLanguage::tibetan), Target::simplifiedChinese);
    EXPECT_EQ(resolvedPreference(Target::automatic, AppLanguage::traditionalChinese), Target::simplifiedChinese);
    EXPECT_EQ(resolvedPreference(Target::french, AppLanguage::korean), Target::french);
}
