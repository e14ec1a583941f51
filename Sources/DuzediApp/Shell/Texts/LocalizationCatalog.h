#pragma once

#include "Preferences/Languages.h"
#include "Shell/Texts/L10nKey.h"

#include <QStringList>

#include <array>
#include <mutex>
#include <vector>

namespace duzedi {

/// The texts of every language. A missing text falls back to English, then to its key.
/// Callable from any thread; a language's table is read once.
class LocalizationCatalog {
public:
    /// A table is `<identifier>.lproj/Localizable.strings` in the first folder that holds a readable one.
    explicit LocalizationCatalog(QStringList resourceFolders);

    static const LocalizationCatalog &shared();

    [[nodiscard]] QString text(L10nKey key, AppLanguage language) const;

private:
    /// By key, with every fallback in place, so that a look-up is one step.
    using Texts = std::vector<QString>;
    struct LazyTexts {
        std::once_flag loaded;
        Texts texts;
    };

    [[nodiscard]] const Texts &texts(AppLanguage language) const;
    [[nodiscard]] Texts load(AppLanguage language) const;

    QStringList m_resourceFolders;
    mutable std::array<LazyTexts, 10> m_languages;
};

}
