#pragma once

#include "Preferences/Languages.h"

namespace duzedi::TranslationTargetLanguageResolver {

/// Gives `automatic` the language of the interface, Simplified Chinese where that is no target.
[[nodiscard]] TranslationTargetLanguage resolvedPreference(TranslationTargetLanguage preference,
                                                           AppLanguage appLanguage);

}
