#pragma once

#include "Preferences/Languages.h"
#include "Shell/Texts/L10nKey.h"

#include <QObject>
#include <QVariantList>

namespace duzedi {

/// The language in which every text is shown.
class LocalizationStore : public QObject {
    Q_OBJECT

public:
    static LocalizationStore &shared();

    [[nodiscard]] AppLanguage resolvedAppLanguage() const { return m_resolvedAppLanguage; }
    [[nodiscard]] QString text(L10nKey key) const;
    /// The text as a template, its placeholders filled with the arguments in order.
    [[nodiscard]] QString format(L10nKey key, const QVariantList &arguments) const;

Q_SIGNALS:
    /// Windows read their texts again.
    void localizationDidChange();

private:
    AppLanguage m_resolvedAppLanguage = AppLanguage::english;
};

/// Short for `LocalizationStore::shared().text(key)`.
[[nodiscard]] QString text(L10nKey key);

}
