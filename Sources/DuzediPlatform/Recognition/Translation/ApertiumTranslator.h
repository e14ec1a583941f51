#pragma once

#include <QString>

#include <optional>
#include <stop_token>

namespace duzedi {

/// Whether Apertium is installed with these two languages: "en", "es".
[[nodiscard]] bool canApertiumTranslate(const QString &from, const QString &to);

/// Nothing when it was stopped or failed.
[[nodiscard]] std::optional<QString> translateWithApertium(const QString &text, const QString &from, const QString &to,
                                                           const std::stop_token &stop);

}
