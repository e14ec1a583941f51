#pragma once

#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"
#include "Storage/StoreError.h"
#include "Storage/UserDefaults.h"

namespace duzedi {

/// A value kept as JSON in the user defaults. Nothing when none was stored; an error when one was that can't be read.
template <typename T>
tl::expected<std::optional<T>, StoreError> loadStored(const UserDefaults &defaults, const QString &key)
{
    const auto text = defaults.data(key);
    if (!text && defaults.mayHaveLost(key))
        return tl::unexpected(StoreError{QStringLiteral("damaged user defaults")});
    if (!text)
        return std::nullopt;
    auto value = decodeJson<T>(*text);
    if (!value)
        return tl::unexpected(StoreError{value.error().message});
    return std::optional<T>(std::move(*value));
}

/// Data that can't be read is kept beside the new value. After a failure the stored value is as it was.
template <typename T>
tl::expected<void, StoreError> saveStored(UserDefaults &defaults, const QString &key, const T &value)
{
    const auto text = encodeJson(value);
    if (!text)
        return tl::unexpected(StoreError{text.error().message});
    const bool isDamaged = !loadStored<T>(defaults, key);
    return (isDamaged ? defaults.setAside(key) : UserDefaults::Result())
        .and_then([&] { return defaults.set(key, *text); })
        .map_error([](const FileError &error) { return StoreError{error.text()}; });
}

}
