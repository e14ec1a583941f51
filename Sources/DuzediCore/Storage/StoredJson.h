#pragma once

#include "Storage/JsonReader.h"
#include "Storage/JsonWriter.h"
#include "Storage/StoreError.h"
#include "Storage/UserDefaults.h"

namespace duzedi {

/// A value kept as JSON in the user defaults. Nothing when none was stored; an error when one was that can't be read.
template <typename T>
tl::expected<std::optional<T>, StoreError> loadStored(const DefaultsValues &defaults, const QString &key)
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

/// Data that can't be read is kept beside the new value. After a failure nothing has changed.
template <typename T>
tl::expected<void, StoreError> saveStored(DefaultsValues &defaults, const QString &key, const T &value)
{
    const auto text = encodeJson(value);
    if (!text)
        return tl::unexpected(StoreError{text.error().message});
    if (!loadStored<T>(defaults, key))
        defaults.setAside(key);
    defaults.set(key, *text);
    return {};
}

/// Stores what `next` makes of the stored value, with nobody else's change in between, and answers it. `next` gets what
/// `loadStored` answers, and the user defaults, of which it may change others.
template <typename T, typename Next>
tl::expected<T, StoreError> updateStored(UserDefaults &defaults, const QString &key, const Next &next)
{
    T value;
    tl::expected<void, StoreError> saved;
    const auto changed = defaults.change([&](DefaultsValues &values) {
        value = next(loadStored<T>(values, key), values);
        saved = saveStored(values, key, value);
        return saved.has_value();
    });
    if (!changed)
        return tl::unexpected(StoreError{changed.error().text()});
    return saved.map([&] { return std::move(value); });
}

}
