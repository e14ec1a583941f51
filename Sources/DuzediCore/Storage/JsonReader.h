#pragma once

#include "Storage/JsonFields.h"
#include "Values/Date.h"
#include "Values/TextEnum.h"

#include <QByteArray>
#include <QJsonArray>
#include <QJsonObject>
#include <QJsonValue>
#include <QList>
#include <QUrl>

#include <tl/expected.hpp>

#include <cstdint>
#include <type_traits>
#include <vector>

namespace duzedi {

struct Rect;
struct Size;

/// What one reading knows: how dates are stored, and what went wrong.
class JsonReader {
public:
    explicit JsonReader(JsonDates dates)
        : m_dates(dates)
    {
    }

    [[nodiscard]] JsonDates dates() const { return m_dates; }
    [[nodiscard]] JsonError error() const { return {m_path + m_problem}; }

    /// Both return false, so that a reader can end with them.
    bool fail(const QString &problem);
    bool failedInside(const QString &key);

private:
    JsonDates m_dates;
    QString m_path;
    QString m_problem;
};

// Each reads one value strictly: another JSON type, or a number that doesn't fit, fails and returns false.
bool readJson(JsonReader &reader, const QJsonValue &json, bool &value);
bool readJson(JsonReader &reader, const QJsonValue &json, double &value);
bool readJson(JsonReader &reader, const QJsonValue &json, std::int64_t &value);
bool readJson(JsonReader &reader, const QJsonValue &json, std::uint32_t &value);
bool readJson(JsonReader &reader, const QJsonValue &json, QString &value);
bool readJson(JsonReader &reader, const QJsonValue &json, QUrl &value);
bool readJson(JsonReader &reader, const QJsonValue &json, Date &value);
bool readJson(JsonReader &reader, const QJsonValue &json, Size &value); // [width, height]
bool readJson(JsonReader &reader, const QJsonValue &json, Rect &value); // [[x, y], [width, height]]

template <typename Enum>
requires std::is_enum_v<Enum>
bool readJson(JsonReader &reader, const QJsonValue &json, Enum &value)
{
    const auto known = fromRawValue<Enum>(json.toString());
    if (!json.isString() || !known)
        return reader.fail(QStringLiteral("names no known choice"));
    value = *known;
    return true;
}

/// A choice that carries values of its own, stored as an object like {"preset": {"id": …}}.
template <typename Enum>
struct JsonCase {
    Enum kind{};
    QJsonObject payload;
};
/// Exactly one key must name a case; keys that name none are ignored.
template <typename Enum>
std::optional<JsonCase<Enum>> readJsonCase(JsonReader &reader, const QJsonValue &json)
{
    const QJsonObject object = json.toObject();
    std::vector<Enum> found;
    for (const Enum kind : allCases<Enum>()) {
        if (object.contains(rawValue(kind)))
            found.push_back(kind);
    }
    const QJsonValue payload = found.size() == 1 ? object.value(rawValue(found.front())) : QJsonValue();
    if (payload.isObject())
        return JsonCase<Enum>{found.front(), payload.toObject()};
    reader.fail(found.size() == 1 ? QStringLiteral("is no object")
                                  : QStringLiteral("Invalid number of keys found, expected one."));
    return std::nullopt;
}

template <typename T>
bool readJson(JsonReader &reader, const QJsonValue &json, std::optional<T> &value)
{
    return readJson(reader, json, value.emplace());
}

template <typename List>
bool readJsonList(JsonReader &reader, const QJsonValue &json, List &list)
{
    if (!json.isArray())
        return reader.fail(QStringLiteral("is no list"));
    const QJsonArray array = json.toArray();
    list.clear();
    list.reserve(array.size());
    for (const auto &element : array) {
        if (!readJson(reader, element, list.emplace_back()))
            return reader.failedInside(QString::number(list.size() - 1));
    }
    return true;
}
template <typename T>
bool readJson(JsonReader &reader, const QJsonValue &json, std::vector<T> &list)
{
    return readJsonList(reader, json, list);
}
template <typename T>
bool readJson(JsonReader &reader, const QJsonValue &json, QList<T> &list)
{
    return readJsonList(reader, json, list);
}

template <typename Owner, typename Member>
bool readJsonField(JsonReader &reader, const QJsonObject &object, const JsonField<Owner, Member> &field, Owner &owner)
{
    const QLatin1String key(field.key);
    const QJsonValue json = object.value(key);
    const bool isMissing = json.isUndefined() || json.isNull();
    const bool isRead = isMissing ? !field.isRequired || reader.fail(QStringLiteral("is missing"))
                                  : readJson(reader, json, owner.*field.member);
    return isRead || reader.failedInside(key);
}

template <JsonRecord T>
bool readJsonFields(JsonReader &reader, const QJsonValue &json, T &record)
{
    if (!json.isObject())
        return reader.fail(QStringLiteral("is no object"));
    const QJsonObject object = json.toObject();
    return std::apply([&](const auto &...field) { return (readJsonField(reader, object, field, record) && ...); },
                      jsonFields(&record));
}
template <JsonRecord T>
bool readJson(JsonReader &reader, const QJsonValue &json, T &record)
{
    return readJsonFields(reader, json, record);
}

/// The root of a JSON text, which must be an object or a list.
tl::expected<QJsonValue, JsonError> parseJson(const QByteArray &text);

/// The whole value, or nothing of it when one part can't be read.
template <typename T>
tl::expected<T, JsonError> decodeJson(const QJsonValue &json, JsonDates dates = JsonDates::secondsSince2001)
{
    JsonReader reader(dates);
    T value;
    if (!readJson(reader, json, value))
        return tl::unexpected(reader.error());
    return value;
}
template <typename T>
tl::expected<T, JsonError> decodeJson(const QByteArray &text, JsonDates dates = JsonDates::secondsSince2001)
{
    return parseJson(text).and_then([&](const QJsonValue &json) { return decodeJson<T>(json, dates); });
}

}
