#include "Shell/Texts/SystemLanguages.h"

namespace duzedi {

namespace {

/// The first variable that is set, as message look-ups everywhere on the desktop have it.
QString localeName()
{
    for (const auto *variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        if (const auto value = qEnvironmentVariable(variable); !value.isEmpty())
            return value;
    }
    return {};
}

/// "zh_TW.UTF-8" to "zh-TW".
QString languageTag(const QString &localeName)
{
    return localeName.section(u'.', 0, 0).section(u'@', 0, 0).replace(u'_', u'-');
}

}

QStringList systemLanguages()
{
    const auto locale = languageTag(localeName());
    // The plain C locale asks for untranslated texts, whatever LANGUAGE says.
    if (locale.isEmpty() || locale == QStringLiteral("C") || locale == QStringLiteral("POSIX"))
        return {};

    QStringList tags;
    for (const auto &name : qEnvironmentVariable("LANGUAGE").split(u':', Qt::SkipEmptyParts))
        tags.append(languageTag(name));
    return tags.isEmpty() ? QStringList{locale} : tags;
}

}
