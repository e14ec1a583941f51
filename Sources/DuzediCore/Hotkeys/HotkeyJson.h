#pragma once

#include "Hotkeys/HotkeyConfiguration.h"
#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"

namespace duzedi {

inline bool readJson(JsonReader &reader, const QJsonValue &json, HotkeyModifiers &modifiers)
{
    return readJson(reader, json, modifiers.rawValue);
}
inline QJsonValue writeJson(JsonWriter &writer, const HotkeyModifiers &modifiers)
{
    return writeJson(writer, modifiers.rawValue);
}

constexpr auto jsonFields(const HotkeyConfiguration *)
{
    return std::tuple{required("key", &HotkeyConfiguration::key),
                      required("modifiers", &HotkeyConfiguration::modifiers)};
}

}
