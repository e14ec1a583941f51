#pragma once

#include <QString>
#include <QStringView>

#include <cstddef>
#include <optional>
#include <string_view>
#include <vector>

/// Declares an enumeration whose stored texts are its case names.
/// An enumeration with other texts writes its own `rawValueList`, in case order.
#define DUZEDI_TEXT_ENUM(Name, ...)                                                                                    \
    enum class Name { __VA_ARGS__ };                                                                                   \
    constexpr std::string_view rawValueList(Name)                                                                      \
    {                                                                                                                  \
        return #__VA_ARGS__;                                                                                           \
    }

namespace duzedi {

namespace detail {

constexpr std::string_view listEntry(std::string_view list, std::size_t index)
{
    while (index > 0) {
        const auto comma = list.find(',');
        if (comma == std::string_view::npos)
            return {};
        list.remove_prefix(comma + 1);
        --index;
    }
    list = list.substr(0, list.find(','));
    while (!list.empty() && (list.front() == ' ' || list.front() == '\n'))
        list.remove_prefix(1);
    while (!list.empty() && (list.back() == ' ' || list.back() == '\n'))
        list.remove_suffix(1);
    return list;
}

}

/// The stored text of a case.
template <typename Enum>
constexpr std::string_view rawName(Enum value)
{
    return detail::listEntry(rawValueList(value), static_cast<std::size_t>(value));
}

template <typename Enum>
QString rawValue(Enum value)
{
    const auto name = rawName(value);
    return QString::fromLatin1(name.data(), static_cast<qsizetype>(name.size()));
}

/// Every case in declaration order.
template <typename Enum>
std::vector<Enum> allCases()
{
    std::vector<Enum> cases;
    for (std::size_t i = 0; !detail::listEntry(rawValueList(Enum{}), i).empty(); ++i)
        cases.push_back(static_cast<Enum>(i));
    return cases;
}

/// The case with exactly this stored text.
template <typename Enum>
std::optional<Enum> fromRawValue(QStringView text)
{
    for (std::size_t i = 0;; ++i) {
        const auto name = detail::listEntry(rawValueList(Enum{}), i);
        if (name.empty())
            return std::nullopt;
        if (text == QLatin1String(name.data(), static_cast<qsizetype>(name.size())))
            return static_cast<Enum>(i);
    }
}

}
