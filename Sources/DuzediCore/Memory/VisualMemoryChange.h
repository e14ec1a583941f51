#pragma once

#include "Memory/VisualMemoryJson.h"

namespace duzedi {

/// One step in the life of the library, of which exactly one member is set. Applying steps again that a list already
/// holds leaves it as it is.
struct VisualMemoryChange {
    std::optional<VisualMemoryItem> put; // stands first from now on, instead of the one with its id
    std::optional<VisualMemoryItem> set; // takes the place of the one with its id, if there still is one
    std::optional<QString> remove; // the id

    [[nodiscard]] const std::optional<VisualMemoryItem> &item() const { return put ? put : set; }
    [[nodiscard]] const QString &id() const { return remove ? *remove : item()->id; }
    [[nodiscard]] bool isValid() const { return put.has_value() + set.has_value() + remove.has_value() == 1; }
};

constexpr auto jsonFields(const VisualMemoryChange *)
{
    using Change = VisualMemoryChange;
    return std::tuple{optional("put", &Change::put), optional("set", &Change::set),
                      optional("remove", &Change::remove)};
}

}
