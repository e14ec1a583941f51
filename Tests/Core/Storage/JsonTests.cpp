#include "Exports/ExportedAssetJson.h"
#include "Geometry/Rect.h"
#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using namespace duzedi;

namespace {

template <typename T>
bool reads(const QByteArray &element, JsonDates dates = JsonDates::secondsSince2001)
{
    return decodeJson<QList<T>>("[" + element + "]", dates).has_value();
}

ExportedAsset asset(const QString &path)
{
    return {QUrl::fromLocalFile(path), ExportKind::gif, Date{763214709.123456}, std::nullopt};
}

}

TEST(Json, readsNoValueOfAnotherTypeOrRange)
{
    EXPECT_TRUE(reads<double>("24"));
    EXPECT_TRUE(reads<std::int64_t>("9007199254740993"));
    EXPECT_TRUE(reads<std::uint32_t>("4294967295"));
    for (const char *text : {"1.5", "1e30", "\"1\"", "true", "null"})
        EXPECT_FALSE(reads<std::int64_t>(text)) << text;
    EXPECT_FALSE(reads<std::uint32_t>("-1"));
    EXPECT_FALSE(reads<std::uint32_t>("4294967296"));
    EXPECT_FALSE(reads<bool>("1"));
    EXPECT_FALSE(reads<QString>("1"));
    EXPECT_FALSE(reads<ExportKind>("\"GIF\""));
    EXPECT_FALSE(reads<Rect>("[[1, 2], [3]]"));
    EXPECT_FALSE(reads<Size>("{\"width\": 1, \"height\": 2}"));
}

TEST(Json, keepsEveryValueAcrossARoundTrip)
{
    std::vector<ExportedAsset> assets{asset("/home/me/Bilder/100% #1?ä b.gif"), asset("/tmp/x.gif")};
    assets[1].byteCount = 9007199254740993;
    EXPECT_EQ(encodeJson(assets).and_then(
                  [](const QByteArray &text) { return decodeJson<std::vector<ExportedAsset>>(text); }),
              assets);

    const std::vector<Rect> rects{{10, -20.5, 300, 200}};
    EXPECT_EQ(encodeJson(rects), QByteArray("[[[10,-20.5],[300,200]]]"));
    EXPECT_EQ(decodeJson<std::vector<Rect>>(QByteArray("[[[10,-20.5],[300,200]]]")), rects);
}

TEST(Json, writesTextDatesInWholeSeconds)
{
    const std::vector<Date> dates{Date{0.999}, Date{-0.5}};
    EXPECT_EQ(encodeJson(dates, JsonDates::iso8601), QByteArray(R"(["2001-01-01T00:00:00Z","2000-12-31T23:59:59Z"])"));
    EXPECT_EQ(decodeJson<std::vector<Date>>(QByteArray(R"(["2001-01-01T02:00:05+02:00"])"), JsonDates::iso8601),
              std::vector{Date{5}});
    for (const char *text : {"\"2001-01-01\"", "\"2001-01-01T00:00:00\"", "\"2001-13-01T00:00:00Z\"", "12"})
        EXPECT_FALSE(reads<Date>(text, JsonDates::iso8601)) << text;
}

TEST(Json, writesNothingThatCouldNotBeReadAgain)
{
    for (const double number : {std::nan(""), std::numeric_limits<double>::infinity()}) {
        EXPECT_FALSE(encodeJson(std::vector{1.0, number}));
        EXPECT_FALSE(encodeJson(std::vector{Date{number}}, JsonDates::iso8601));
    }
    EXPECT_FALSE(encodeJson(std::vector{QUrl()}));
}

TEST(Json, namesThePlaceOfAFault)
{
    const auto list = decodeJson<std::vector<ExportedAsset>>(
        QByteArray(R"([{"url": "file:///a.gif", "kind": "gif", "createdAt": 1, "byteCount": null, "more": 1},
                       {"url": "file:///a.gif", "kind": "gif", "createdAt": "now"}])"));
    ASSERT_FALSE(list);
    EXPECT_EQ(list.error().message, "1.createdAt: is no number");
    EXPECT_FALSE(decodeJson<std::vector<ExportedAsset>>(QByteArray("[{\"url\": \"file:")));
}
