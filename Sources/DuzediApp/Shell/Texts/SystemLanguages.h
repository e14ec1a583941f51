#pragma once

#include <QStringList>

namespace duzedi {

/// The languages that the desktop session asks for, as tags such as "zh-TW", the most preferred first.
[[nodiscard]] QStringList systemLanguages();

}
