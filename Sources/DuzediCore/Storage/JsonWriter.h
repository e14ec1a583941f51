#pragma once

#include "Storage/JsonFields.h"
#include "Values/Date.h"
#include "Values/TextEnum.h"

#include <QByteArray>
#include <QJsonArray>
#include <QJsonDocument>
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

/// What one writing knows: how dates are stored, and what couldn't be written.
class JsonWriter {
public:
    explicit JsonWriter(JsonDates dates)
        : m_dates(dates)
    {
    }

    [[nodiscard]] JsonDates dates() const { return m_dates; }
    [[nodiscard]] const std::optional<QString> &problem() const { return m_problem; }

    /// Returns null, so that a writer can end with it.
    QJsonValue fail(const QString &problem)
    {
        m_problem = problem;
        return {};
    }

private:
    JsonDates m_dates;
    std::optional<QString> m_problem;
};

// Numbers that JSON can't hold (infinite, or none at all) fail.
QJsonValue writeJson(JsonWriter &writer, const double &value);
QJsonValue writeJson(JsonWriter &writer, const QString &value);
QJsonValue writeJson(JsonWriter &writer, const QUrl &value);
QJsonValue writeJson(JsonWriter &writer, const Date &value);
QJsonValue writeJson(JsonWriter &writer, const Size &value);
QJsonValue writeJson(JsonWriter &writer, const Rect &value);

template <std::same_as<bool> Bool>
QJsonValue writeJson(JsonWriter &, const Bool &value)
{
    return value;
}

template <std::integral Integer>
requires(!std::same_as<Integer, bool>) QJsonValue writeJson(JsonWriter &, const Integer &value)
{
    return static_cast<qint64>(value);
}

template <typename Enum>
requires std::is_enum_v<Enum> QJsonValue writeJson(JsonWriter &, const Enum &value)
{
    return rawValue(value);
}

template <typename List>
QJsonValue writeJsonList(JsonWriter &writer, const List &list)
{
    QJsonArray array;
    for (const auto &element : list)
        array.append(writeJson(writer, element));
    return array;
}
template <typename T>
QJsonValue writeJson(JsonWriter &writer, const std::vector<T> &list)
{
    return writeJsonList(writer, list);
}
template <typename T>
QJsonValue writeJson(JsonWriter &writer, const QList<T> &list)
{
    return writeJsonList(writer, list);
}

template <typename T>
void writeJsonMember(JsonWriter &writer, QJsonObject &object, const char *key, const T &value)
{
    object.insert(QLatin1String(key), writeJson(writer, value));
}
template <typename T>
void writeJsonMember(JsonWriter &writer, QJsonObject &object, const char *key, const std::optional<T> &value)
{
    if (value)
        writeJsonMember(writer, object, key, *value);
}

template <JsonRecord T>
QJsonValue writeJson(JsonWriter &writer, const T &record)
{
    QJsonObject object;
    std::apply([&](const auto &...field) { (writeJsonMember(writer, object, field.key, record.*field.member), ...); },
               jsonFields(&record));
    return object;
}

/// UTF-8 text of an object or a list, with sorted keys; nothing when one part can't be written.
QByteArray jsonText(const QJsonValue &json, QJsonDocument::JsonFormat format);

template <typename T>
tl::expected<QByteArray, JsonError> encodeJson(const T &value, JsonDates dates = JsonDates::secondsSince2001,
                                               QJsonDocument::JsonFormat format = QJsonDocument::Compact)
{
    JsonWriter writer(dates);
    const QJsonValue json = writeJson(writer, value);
    if (writer.problem())
        return tl::unexpected(JsonError{*writer.problem()});
    return jsonText(json, format);
}

}
