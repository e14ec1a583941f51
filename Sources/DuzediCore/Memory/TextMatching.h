#pragma once

#include <QString>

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

}
