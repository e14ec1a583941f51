#include "Storage/JsonReader.h"

#include "Geometry/Rect.h"

#include <QJsonDocument>

#include <cmath>
#include <limits>

namespace duzedi {

namespace {

template <typename First, typename Second>
bool readPair(JsonReader &reader, const QJsonValue &json, First &first, Second &second)
{
    const QJsonArray pair = json.toArray();
    if (pair.size() != 2)
        return reader.fail(QStringLiteral("is no pair"));
    return readJson(reader, pair[0], first) && readJson(reader, pair[1], second);
}

/// Qt also reads texts without time or zone, and takes them as local time.
bool isCompleteIsoDate(const QString &text)
{
    return text.size() >= 20 && text[10] == QLatin1Char('T') && QStringLiteral("Z+-").contains(text[19]);
}

}

bool JsonReader::fail(const QString &problem)
{
    m_problem = problem;
    return false;
}

bool JsonReader::failedInside(const QString &key)
{
    m_path = m_path.isEmpty() ? key + QStringLiteral(": ") : key + QLatin1Char('.') + m_path;
    return false;
}

bool readJson(JsonReader &reader, const QJsonValue &json, bool &value)
{
    value = json.toBool();
    return json.isBool() || reader.fail(QStringLiteral("is neither true nor false"));
}

bool readJson(JsonReader &reader, const QJsonValue &json, double &value)
{
    value = json.toDouble();
    return (json.isDouble() && std::isfinite(value)) || reader.fail(QStringLiteral("is no number"));
}

bool readJson(JsonReader &reader, const QJsonValue &json, std::int64_t &value)
{
    // What is no whole number within range gives back the fallback.
    value = json.toInteger(0);
    return value == json.toInteger(1) || reader.fail(QStringLiteral("is no whole number"));
}

bool readJson(JsonReader &reader, const QJsonValue &json, std::uint32_t &value)
{
    std::int64_t wide = 0;
    if (!readJson(reader, json, wide))
        return false;
    if (wide < 0 || wide > std::numeric_limits<std::uint32_t>::max())
        return reader.fail(QStringLiteral("is out of range"));
    value = static_cast<std::uint32_t>(wide);
    return true;
}

bool readJson(JsonReader &reader, const QJsonValue &json, QString &value)
{
    value = json.toString();
    return json.isString() || reader.fail(QStringLiteral("is no text"));
}

bool readJson(JsonReader &reader, const QJsonValue &json, QUrl &value)
{
    value = QUrl(json.toString());
    return value.isValid() || reader.fail(QStringLiteral("is no address"));
}

bool readJson(JsonReader &reader, const QJsonValue &json, Date &value)
{
    if (reader.dates() == JsonDates::secondsSince2001)
        return readJson(reader, json, value.seconds);
    const QString text = json.toString();
    const QDateTime time = isCompleteIsoDate(text) ? QDateTime::fromString(text, Qt::ISODate) : QDateTime();
    if (!time.isValid())
        return reader.fail(QStringLiteral("is no date"));
    value = Date::fromDateTime(time);
    return true;
}

bool readJson(JsonReader &reader, const QJsonValue &json, Size &value)
{
    return readPair(reader, json, value.width, value.height);
}

bool readJson(JsonReader &reader, const QJsonValue &json, Rect &value)
{
    Size origin;
    Size size;
    if (!readPair(reader, json, origin, size))
        return false;
    value = {origin.width, origin.height, size.width, size.height};
    return true;
}

tl::expected<QJsonValue, JsonError> parseJson(const QByteArray &text)
{
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(text, &error);
    if (error.error != QJsonParseError::NoError)
        return tl::unexpected(JsonError{QStringLiteral("%1 at byte %2").arg(error.errorString()).arg(error.offset)});
    return document.isArray() ? QJsonValue(document.array()) : QJsonValue(document.object());
}

}
