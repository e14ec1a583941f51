#pragma once

#include <QString>

namespace duzedi {

/// Makes a model in the usual layout that knows six words of an interface in English and Chinese.
void makeTinyTranslationModel(const QString &folder);

}
