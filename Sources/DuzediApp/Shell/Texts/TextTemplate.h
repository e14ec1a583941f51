#pragma once

#include <QLocale>
#include <QVariantList>

namespace duzedi {

/// Fills a template's placeholders: `%@` takes a text, `%d` a whole number, `%f` or `%.1f` a decimal number,
/// `%2$@` the second argument, and `%%` is a percent sign. A placeholder without a fitting argument stays as it is.
[[nodiscard]] QString fillTemplate(const QString &text, const QVariantList &arguments, const QLocale &locale);

}
