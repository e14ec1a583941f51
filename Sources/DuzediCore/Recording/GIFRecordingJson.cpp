#include "Recording/GIFRecordingJson.h"

namespace duzedi {

namespace {

/// In the order of the payloads.
DUZEDI_TEXT_ENUM(PayloadKind, arrow, rectangle, ellipse, line, stroke, redaction, text, number)

template <std::size_t index = 0>
bool readPayload(JsonReader &reader, const JsonCase<PayloadKind> &found, GIFPrototypeAnnotationPayload &payload)
{
    if constexpr (index < std::variant_size_v<GIFPrototypeAnnotationPayload>) {
        if (static_cast<std::size_t>(found.kind) == index)
            return readJson(reader, found.payload, payload.emplace<index>());
        return readPayload<index + 1>(reader, found, payload);
    }
    return false;
}

}

bool readJson(JsonReader &reader, const QJsonValue &json, GIFPrototypeAnnotationPayload &payload)
{
    const auto found = readJsonCase<PayloadKind>(reader, json);
    return found && readPayload(reader, *found, payload);
}

QJsonValue writeJson(JsonWriter &writer, const GIFPrototypeAnnotationPayload &payload)
{
    const QString kind = rawValue(static_cast<PayloadKind>(payload.index()));
    return QJsonObject{{kind, std::visit([&](const auto &value) { return writeJson(writer, value); }, payload)}};
}

bool readJson(JsonReader &reader, const QJsonValue &json, QUuid &id)
{
    id = QUuid::fromString(json.toString());
    return !id.isNull() || reader.fail(QStringLiteral("is no UUID"));
}

QJsonValue writeJson(JsonWriter &, const QUuid &id)
{
    return id.toString(QUuid::WithoutBraces);
}

}
