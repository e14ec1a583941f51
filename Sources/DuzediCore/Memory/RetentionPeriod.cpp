#include "Memory/RetentionPeriod.h"

#include <array>
#include <cmath>

namespace duzedi {

namespace {

struct CalendarSpan {
    int days = 0;
    int months = 0;
    int years = 0;
};

constexpr std::array<CalendarSpan, 7> spans{{{1}, {3}, {7}, {0, 1}, {0, 3}, {0, 6}, {0, 0, 1}}};

std::optional<Date> shifted(VisualMemoryRetentionPeriod period, Date date, int direction)
{
    constexpr double farthest = 2.5e11; // about eight thousand years: beyond it the calendar has no date
    if (period == VisualMemoryRetentionPeriod::unlimited || !(std::abs(date.seconds) < farthest))
        return std::nullopt;

    const auto span = spans[static_cast<std::size_t>(period)];
    const auto start = date.toDateTime();
    const auto end =
        start.addDays(direction * span.days).addMonths(direction * span.months).addYears(direction * span.years);
    if (!end.isValid())
        return std::nullopt;
    return Date{date.seconds + static_cast<double>(start.msecsTo(end)) / 1000.0};
}

}

std::optional<Date> expirationDate(VisualMemoryRetentionPeriod period, Date from)
{
    return shifted(period, from, 1);
}

bool hasExpired(VisualMemoryRetentionPeriod period, Date from, Date now)
{
    if (period == VisualMemoryRetentionPeriod::unlimited)
        return false;
    // The calendar is slow, and most items of a library are too young by any calendar.
    const auto span = spans[static_cast<std::size_t>(period)];
    const int fewestDays = span.days + 28 * span.months + 365 * span.years - 1;
    if (now.seconds - from.seconds < fewestDays * 86400.0)
        return false;
    const auto expiry = expirationDate(period, from);
    return expiry && *expiry <= now;
}

std::optional<Date> cutoffDate(VisualMemoryRetentionPeriod period, Date now)
{
    return shifted(period, now, -1);
}

std::optional<std::int64_t> byteLimit(VisualMemoryStorageLimit limit)
{
    constexpr std::int64_t gigabyte = 1'000'000'000;
    switch (limit) {
    case VisualMemoryStorageLimit::oneGB:
        return gigabyte;
    case VisualMemoryStorageLimit::threeGB:
        return 3 * gigabyte;
    case VisualMemoryStorageLimit::fiveGB:
        return 5 * gigabyte;
    case VisualMemoryStorageLimit::unlimited:
        break;
    }
    return std::nullopt;
}

}
