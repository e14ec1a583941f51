#include "Storage/JsonWriter.h"

#include "Geometry/Rect.h"

#include <cmath>

namespace duzedi {

QJsonValue writeJson(JsonWriter &writer, const double &value)
{
    // Qt would write null, and the whole text could never be read again.
    if (!std::isfinite(value))
        return writer.fail(QStringLiteral("a number is not finite"));
    return value;
}

QJsonValue writeJson(JsonWriter &, const QString &value)
{
    return value;
}

QJsonValue writeJson(JsonWriter &writer, const QUrl &value)
{
    if (!value.isValid())
        return writer.fail(QStringLiteral("an address is not valid"));
    return QString::fromLatin1(value.toEncoded());
}

QJsonValue writeJson(JsonWriter &writer, const Date &value)
{
    if (writer.dates() == JsonDates::secondsSince2001)
        return writeJson(writer, value.seconds);
    // Qt gives no text for years that don't have four digits.
    const bool isNear = std::abs(value.seconds) < 1e12;
    const QString text =
        isNear ? Date{std::floor(value.seconds)}.toDateTime().toUTC().toString(Qt::ISODate) : QString();
    return text.isEmpty() ? writer.fail(QStringLiteral("a date is out of range")) : QJsonValue(text);
}

QJsonValue writeJson(JsonWriter &writer, const Size &value)
{
    return QJsonArray{writeJson(writer, value.width), writeJson(writer, value.height)};
}

QJsonValue writeJson(JsonWriter &writer, const Rect &value)
{
    return QJsonArray{writeJson(writer, Size{value.x, value.y}), writeJson(writer, value.size())};
}

QByteArray jsonText(const QJsonValue &json, QJsonDocument::JsonFormat format)
{
    const QJsonDocument document = json.isArray() ? QJsonDocument(json.toArray()) : QJsonDocument(json.toObject());
    return document.toJson(format);
}

}
