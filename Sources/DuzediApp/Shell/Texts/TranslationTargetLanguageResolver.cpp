#include "Shell/Texts/TranslationTargetLanguageResolver.h"

namespace duzedi::TranslationTargetLanguageResolver {

TranslationTargetLanguage resolvedPreference(TranslationTargetLanguage preference, AppLanguage appLanguage)
{
    if (preference != TranslationTargetLanguage::automatic)
        return preference;
    // Languages that are both share their stored texts.
    return fromRawValue<TranslationTargetLanguage>(rawValue(appLanguage))
        .value_or(TranslationTargetLanguage::simplifiedChinese);
}

}
