#pragma once

#include "Preferences/Languages.h"
#include "Values/Date.h"

#include <QString>

namespace duzedi {

/// How long ago something was, in the largest whole unit and as short as the language writes it: "5 min. ago".
[[nodiscard]] QString relativeTime(Date date, Date now, AppLanguage language);

}
