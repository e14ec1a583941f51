#include "Shell/Texts/ToolkitTexts.h"

#include <QCoreApplication>
#include <QLibraryInfo>
#include <QLocale>

namespace duzedi {

void ToolkitTexts::show(AppLanguage language)
{
    if (language == m_language || !QCoreApplication::instance())
        return;
    m_language = language;
    QCoreApplication::removeTranslator(&m_translator);
    if (m_translator.load(QLocale(localizationIdentifier(language)), QStringLiteral("qtbase"), QStringLiteral("_"),
                          QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QCoreApplication::installTranslator(&m_translator);
}

}
