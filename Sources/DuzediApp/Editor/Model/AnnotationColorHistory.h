#pragma once

#include <QColor>
#include <QStringList>

#include <optional>
#include <vector>

/// The colours used last beside the fixed ones, stored as texts like "#0CC807".
namespace duzedi::AnnotationColorHistory {

/// The stored form of a text with six hexadecimal digits.
[[nodiscard]] std::optional<QString> normalizedHex(const QString &text);
[[nodiscard]] std::vector<QColor> colors(const QStringList &hexes);
/// The history once `color` was used: newest first, at most five.
[[nodiscard]] QStringList updatedRecentHexes(const QStringList &current, const QColor &color);

}
