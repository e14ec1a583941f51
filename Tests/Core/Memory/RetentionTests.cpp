#include "Memory/RetentionPeriod.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace duzedi;
using Period = VisualMemoryRetentionPeriod;

namespace {

/// The calendar of a place with summer time, whatever the machine's.
class Retention : public testing::Test {
protected:
    void SetUp() override { useZone("Europe/Berlin"); }
    void TearDown() override { m_zone.isNull() ? qunsetenv("TZ") : qputenv("TZ", m_zone); }

    static void useZone(const char *zone) { qputenv("TZ", zone); }
    static Date at(const char *local) { return Date::fromDateTime(QDateTime::fromString(local, Qt::ISODate)); }

private:
    QByteArray m_zone = qgetenv("TZ");
};

}

TEST_F(Retention, FollowsTheCalendar)
{
    struct Case {
        Period period;
        const char *from, *until;
    };
    const Case cases[] = {
        {Period::oneMonth, "2024-01-31T10:00:00", "2024-02-29T10:00:00"},
        {Period::oneYear, "2024-02-29T10:00:00", "2025-02-28T10:00:00"},
        {Period::threeDays, "2024-03-29T10:00:00", "2024-04-01T10:00:00"}, // an hour is lost on the way
        {Period::sixMonths, "2024-08-31T10:00:00", "2025-02-28T10:00:00"},
    };
    for (const auto &[period, from, until] : cases)
        EXPECT_EQ(expirationDate(period, at(from)), at(until)) << from;
    EXPECT_EQ(cutoffDate(Period::oneWeek, at("2024-04-03T10:00:00")), at("2024-03-27T10:00:00"));

    auto precise = at("2024-05-01T10:00:00");
    precise.seconds += 0.123456;
    EXPECT_DOUBLE_EQ(expirationDate(Period::oneDay, precise)->seconds, precise.seconds + 86400);
}

TEST_F(Retention, HasNoDateWhereTheCalendarEnds)
{
    EXPECT_FALSE(expirationDate(Period::unlimited, Date::now()));
    EXPECT_FALSE(expirationDate(Period::oneDay, Date{1e300}));
    EXPECT_FALSE(expirationDate(Period::oneDay, Date{std::nan("")}));
}
