#include "Shell/Texts/LocalizationCatalog.h"

#include "Shell/Bundle/AppBundle.h"
#include "Shell/Texts/StringsFile.h"

#include <QFile>

namespace duzedi {

namespace {

std::optional<StringsTable> readTable(const QString &path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    return parseStringsFile(QString::fromUtf8(file.readAll()));
}

/// In key order, in one pass over the hundreds of them.
QStringList keyNames()
{
    const auto list = rawValueList(L10nKey{});
    return QString::fromLatin1(list.data(), static_cast<qsizetype>(list.size())).remove(u' ').split(u',');
}

StringsTable findTable(const QStringList &folders, const QString &identifier)
{
    for (const auto &folder : folders) {
        for (const auto &name : {identifier, identifier.toLower()}) {
            if (auto table = readTable(folder + u'/' + name + QStringLiteral(".lproj/Localizable.strings")))
                return *std::move(table);
        }
    }
    return {};
}

}

LocalizationCatalog::LocalizationCatalog(QStringList resourceFolders)
    : m_resourceFolders(std::move(resourceFolders))
{
}

const LocalizationCatalog &LocalizationCatalog::shared()
{
    static const LocalizationCatalog catalog({AppBundle::main().resources});
    return catalog;
}

QString LocalizationCatalog::text(L10nKey key, AppLanguage language) const
{
    return texts(language)[static_cast<std::size_t>(key)];
}

const LocalizationCatalog::Texts &LocalizationCatalog::texts(AppLanguage language) const
{
    if (language == AppLanguage::system)
        language = AppLanguage::english;
    auto &entry = m_languages[static_cast<std::size_t>(language)];
    std::call_once(entry.loaded, [&] { entry.texts = load(language); });
    return entry.texts;
}

LocalizationCatalog::Texts LocalizationCatalog::load(AppLanguage language) const
{
    const auto table = findTable(m_resourceFolders, localizationIdentifier(language));
    const auto *english = language == AppLanguage::english ? nullptr : &texts(AppLanguage::english);

    Texts texts;
    for (const auto &name : keyNames()) {
        const auto text = table.value(name);
        if (!text.isEmpty())
            texts.push_back(text);
        else
            texts.push_back(english ? (*english)[texts.size()] : name);
    }
    return texts;
}

}
