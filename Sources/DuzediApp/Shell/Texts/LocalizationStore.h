#pragma once

#include "Preferences/Languages.h"
#include "Shell/Texts/L10nKey.h"
#include "Shell/Texts/ToolkitTexts.h"

#include <QObject>
#include <QStringList>
#include <QVariantList>

#include <functional>

namespace duzedi {

/// The language in which every text is shown.
class LocalizationStore : public QObject {
    Q_OBJECT

public:
    /// Answers language tags such as "en-US", the most preferred first.
    using PreferredLanguages = std::function<QStringList()>;

    static LocalizationStore &shared();

    explicit LocalizationStore(PreferredLanguages preferredLanguages,
                               AppLanguage initialPreference = AppLanguage::system);

    /// Takes over the user's choice; `system` asks for the system's languages again.
    void apply(AppLanguage preference);

    [[nodiscard]] AppLanguage appLanguagePreference() const { return m_appLanguagePreference; }
    /// Never `system`.
    [[nodiscard]] AppLanguage resolvedAppLanguage() const { return m_resolvedAppLanguage; }
    [[nodiscard]] QString text(L10nKey key) const;
    /// The text as a template, its placeholders filled with the arguments in order.
    [[nodiscard]] QString format(L10nKey key, const QVariantList &arguments) const;

    [[nodiscard]] QString appLanguageDisplayName(AppLanguage language) const;
    [[nodiscard]] QString translationLanguageDisplayName(TranslationTargetLanguage language) const;

    [[nodiscard]] static AppLanguage resolveAppLanguage(AppLanguage preference, const QStringList &preferredLanguages);

Q_SIGNALS:
    /// Windows read their texts again.
    void localizationDidChange();

private:
    PreferredLanguages m_preferredLanguages;
    AppLanguage m_appLanguagePreference;
    AppLanguage m_resolvedAppLanguage;
    ToolkitTexts m_toolkitTexts;
};

/// Short for `LocalizationStore::shared().text(key)`.
[[nodiscard]] QString text(L10nKey key);

/// Calls this now, and again whenever the language changes while the owner lives.
void followLanguage(QObject *owner, const std::function<void()> &showTexts);

}
