#pragma once

#include <QByteArray>
#include <QByteArrayView>
#include <QList>

#include <optional>

namespace duzedi {

/// Cuts the text of a JSON list of objects into the texts of the objects. Nothing when it is no such list;
/// what stands inside the objects is for the reader of each to check.
[[nodiscard]] std::optional<QList<QByteArray>> splitJsonObjects(QByteArrayView text);

}
