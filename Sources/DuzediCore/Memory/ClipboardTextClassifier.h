#pragma once

#include "Memory/RetentionPeriod.h"

#include <QUrl>

#include <optional>

namespace duzedi::ClipboardTextClassifier {

/// Plain text, a link or a piece of code.
[[nodiscard]] ClipboardContentKind classify(const QString &text);
/// The text itself when it is a web address, else the first web or mail address in it.
[[nodiscard]] std::optional<QUrl> primaryURL(const QString &text);

}
