#pragma once

#include <QString>

#include <concepts>
#include <optional>
#include <tuple>

namespace duzedi {

/// How dates are stored: as a number, or as a text of whole seconds in UTC ("2025-03-07T14:05:09Z").
enum class JsonDates { secondsSince2001, iso8601 };

struct JsonError {
    QString message; // with the path of the value: "longshotConfig.speed: …"
};

/// A member of a struct that is stored in a JSON object.
template <typename Owner, typename Member>
struct JsonField {
    const char *key;
    Member Owner::*member;
    bool isRequired;
};

/// A missing or null key fails the reading.
template <typename Owner, typename Member>
constexpr JsonField<Owner, Member> required(const char *key, Member Owner::*member)
{
    return {key, member, true};
}

/// A missing or null key leaves the member as it is in a new value.
/// A member that is a `std::optional` is written only when it is set.
template <typename Owner, typename Member>
constexpr JsonField<Owner, Member> optional(const char *key, Member Owner::*member)
{
    return {key, member, false};
}

/// A struct whose JSON form is an object. It says so by a function in its own namespace:
///
///     constexpr auto jsonFields(const Person *)
///     {
///         return std::tuple{required("name", &Person::name), optional("age", &Person::age)};
///     }
///
/// A type with another form has `readJson` and `writeJson` of its own instead.
template <typename T>
concept JsonRecord = requires(const T *record)
{
    jsonFields(record);
};

}
