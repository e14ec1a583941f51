#pragma once

#include <QStringList>

#include <algorithm>

namespace duzedi {

/// Two texts that differ only in case, or in how accents are composed, have the same key.
[[nodiscard]] inline QString caselessKey(const QString &text)
{
    return text.normalized(QString::NormalizationForm_C).toCaseFolded();
}

[[nodiscard]] inline bool equalsIgnoringCase(const QString &a, const QString &b)
{
    return a == b || caselessKey(a) == caselessKey(b);
}

[[nodiscard]] inline bool containsIgnoringCase(const QStringList &list, const QString &text)
{
    return std::any_of(list.begin(), list.end(), [&](const QString &entry) { return equalsIgnoringCase(entry, text); });
}

}
