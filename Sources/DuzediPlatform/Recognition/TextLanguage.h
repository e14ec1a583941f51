#pragma once

#include <QString>

#include <optional>

namespace duzedi {

/// The language in which most of a text is written: "en", "zh-Hans", "zh-Hant". None where nothing tells.
[[nodiscard]] std::optional<QString> languageOf(const QString &text);

}
