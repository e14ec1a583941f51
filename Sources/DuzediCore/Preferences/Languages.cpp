#include "Preferences/Languages.h"

namespace duzedi {

QString localizationIdentifier(AppLanguage language)
{
    return rawValue(language == AppLanguage::system ? AppLanguage::english : language);
}

QString localeIdentifier(TranslationTargetLanguage language)
{
    return rawValue(language == TranslationTargetLanguage::automatic ? TranslationTargetLanguage::simplifiedChinese
                                                                     : language);
}

}
