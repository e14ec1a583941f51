#pragma once

#include <QDateTime>

#include <compare>

namespace duzedi {

/// A moment, as seconds since 2001-01-01 00:00:00 UTC. A plain double keeps the fractions
/// that stored dates carry; QDateTime would cut them to milliseconds.
struct Date {
    double seconds = 0;

    static constexpr double unixEpochOffset = 978307200.0;

    static Date now() { return fromDateTime(QDateTime::currentDateTimeUtc()); }
    static Date fromDateTime(const QDateTime &time)
    {
        return {static_cast<double>(time.toMSecsSinceEpoch()) / 1000.0 - unixEpochOffset};
    }
    [[nodiscard]] QDateTime toDateTime() const
    {
        return QDateTime::fromMSecsSinceEpoch(qRound64((seconds + unixEpochOffset) * 1000.0));
    }

    auto operator<=>(const Date &) const = default;
};

}
