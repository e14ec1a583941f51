#include "Shell/Texts/RelativeTime.h"

#include <unicode/numfmt.h>
#include <unicode/reldatefmt.h>

#include <array>
#include <cmath>
#include <memory>

namespace duzedi {

namespace {

struct Unit {
    URelativeDateTimeUnit unit;
    double seconds;
};

constexpr std::array units{Unit{UDAT_REL_UNIT_YEAR, 365.2425 * 86400},
                           Unit{UDAT_REL_UNIT_MONTH, 365.2425 * 7200},
                           Unit{UDAT_REL_UNIT_WEEK, 7 * 86400},
                           Unit{UDAT_REL_UNIT_DAY, 86400},
                           Unit{UDAT_REL_UNIT_HOUR, 3600},
                           Unit{UDAT_REL_UNIT_MINUTE, 60},
                           Unit{UDAT_REL_UNIT_SECOND, 1}};

/// Making one reads its language's data, which takes longer than formatting a whole list.
const icu::RelativeDateTimeFormatter &formatter(AppLanguage language)
{
    static std::array<std::unique_ptr<icu::RelativeDateTimeFormatter>, 10> known;
    auto &slot = known.at(static_cast<std::size_t>(language));
    if (!slot) {
        // Nobody has written down yet how Tibetan says this; English stands in, as for other missing texts.
        const QString name = language == AppLanguage::tibetan ? QStringLiteral("en") : localizationIdentifier(language);
        UErrorCode status = U_ZERO_ERROR;
        slot = std::make_unique<icu::RelativeDateTimeFormatter>(icu::Locale(name.toLatin1().constData()), nullptr,
                                                                UDAT_STYLE_SHORT, UDISPCTX_CAPITALIZATION_NONE, status);
    }
    return *slot;
}

}

QString relativeTime(Date date, Date now, AppLanguage language)
{
    const double distance = date.seconds - now.seconds;
    const Unit *unit = units.begin();
    while (unit->seconds > std::abs(distance) && unit != &units.back())
        ++unit;
    const double count = std::trunc(distance / unit->seconds);

    icu::UnicodeString text;
    UErrorCode status = U_ZERO_ERROR;
    // Of the two zeros, the negative one means "ago".
    formatter(language).formatNumeric(count == 0 ? -0.0 : count, unit->unit, text, status);
    return QString(reinterpret_cast<const QChar *>(text.getBuffer()), text.length());
}

}
