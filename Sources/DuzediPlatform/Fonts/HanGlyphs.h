#pragma once

#include <QString>

namespace duzedi {

/// Chinese, Japanese and Korean write the same character in different shapes. Where the desktop's fonts lack it,
/// texts show the shape of this language ("zh-tw") from now on; without one, that of the session's language.
void preferHanGlyphs(const QString &language);

}
