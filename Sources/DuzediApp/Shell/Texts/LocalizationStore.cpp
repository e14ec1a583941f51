#include "Shell/Texts/LocalizationStore.h"

#include "Shell/Texts/LocalizationCatalog.h"
#include "Shell/Texts/SystemLanguages.h"
#include "Shell/Texts/TextTemplate.h"

#include <array>

namespace duzedi {

namespace {

struct LanguagePrefix {
    QLatin1String prefix;
    AppLanguage language;
};

constexpr std::array languagePrefixes = {
    LanguagePrefix{QLatin1String("zh-hant"), AppLanguage::traditionalChinese},
    LanguagePrefix{QLatin1String("zh-tw"), AppLanguage::traditionalChinese},
    LanguagePrefix{QLatin1String("zh-hk"), AppLanguage::traditionalChinese},
    LanguagePrefix{QLatin1String("zh-mo"), AppLanguage::traditionalChinese},
    LanguagePrefix{QLatin1String("zh"), AppLanguage::simplifiedChinese},
    LanguagePrefix{QLatin1String("ja"), AppLanguage::japanese},
    LanguagePrefix{QLatin1String("ko"), AppLanguage::korean},
    LanguagePrefix{QLatin1String("fr"), AppLanguage::french},
    LanguagePrefix{QLatin1String("de"), AppLanguage::german},
    LanguagePrefix{QLatin1String("es"), AppLanguage::spanish},
    LanguagePrefix{QLatin1String("bo"), AppLanguage::tibetan},
};

/// Whole subtags only: "kok" is Konkani, not Korean.
bool matches(const QString &tag, QLatin1String prefix)
{
    return tag.startsWith(prefix, Qt::CaseInsensitive) && (tag.size() == prefix.size() || tag[prefix.size()] == u'-');
}

}

LocalizationStore &LocalizationStore::shared()
{
    static LocalizationStore store(systemLanguages);
    return store;
}

LocalizationStore::LocalizationStore(PreferredLanguages preferredLanguages, AppLanguage initialPreference)
    : m_preferredLanguages(std::move(preferredLanguages))
    , m_appLanguagePreference(initialPreference)
    , m_resolvedAppLanguage(resolveAppLanguage(initialPreference, m_preferredLanguages()))
{
}

void LocalizationStore::apply(AppLanguage preference)
{
    const auto resolved = resolveAppLanguage(preference, m_preferredLanguages());
    const bool changed = preference != m_appLanguagePreference || resolved != m_resolvedAppLanguage;
    m_appLanguagePreference = preference;
    m_resolvedAppLanguage = resolved;
    m_toolkitTexts.show(resolved);
    if (changed)
        Q_EMIT localizationDidChange();
}

QString LocalizationStore::text(L10nKey key) const
{
    return LocalizationCatalog::shared().text(key, m_resolvedAppLanguage);
}

QString LocalizationStore::format(L10nKey key, const QVariantList &arguments) const
{
    return fillTemplate(text(key), arguments, QLocale(localizationIdentifier(m_resolvedAppLanguage)));
}

QString LocalizationStore::appLanguageDisplayName(AppLanguage language) const
{
    switch (language) {
    case AppLanguage::system:
        return text(L10nKey::settingsLanguageFollowSystem);
    case AppLanguage::simplifiedChinese:
        return text(L10nKey::settingsLanguageChinese);
    case AppLanguage::traditionalChinese:
        return QStringLiteral("繁體中文");
    case AppLanguage::english:
        return text(L10nKey::settingsLanguageEnglish);
    case AppLanguage::japanese:
        return QStringLiteral("日本語");
    case AppLanguage::korean:
        return QStringLiteral("한국어");
    case AppLanguage::french:
        return QStringLiteral("Français");
    case AppLanguage::german:
        return QStringLiteral("Deutsch");
    case AppLanguage::spanish:
        return QStringLiteral("Español");
    case AppLanguage::tibetan:
        return QStringLiteral("བོད་ཡིག");
    }
    return {};
}

QString LocalizationStore::translationLanguageDisplayName(TranslationTargetLanguage language) const
{
    if (language == TranslationTargetLanguage::automatic)
        return text(L10nKey::translationTargetAuto);
    return appLanguageDisplayName(fromRawValue<AppLanguage>(rawValue(language)).value_or(AppLanguage::english));
}

AppLanguage LocalizationStore::resolveAppLanguage(AppLanguage preference, const QStringList &preferredLanguages)
{
    if (preference != AppLanguage::system)
        return preference;
    for (const auto &tag : preferredLanguages) {
        for (const auto &[prefix, language] : languagePrefixes) {
            if (matches(tag, prefix))
                return language;
        }
    }
    return AppLanguage::english;
}

QString text(L10nKey key)
{
    return LocalizationStore::shared().text(key);
}

void followLanguage(QObject *owner, const std::function<void()> &showTexts)
{
    showTexts();
    QObject::connect(&LocalizationStore::shared(), &LocalizationStore::localizationDidChange, owner, showTexts);
}

}
