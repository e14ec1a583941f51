#pragma once

#include <QHash>
#include <QString>

#include <optional>

namespace duzedi {

using StringsTable = QHash<QString, QString>;

/// Reads entries of the form `"key" = "text";` between comments. One mistake refuses the whole file.
[[nodiscard]] std::optional<StringsTable> parseStringsFile(QStringView contents);

}
