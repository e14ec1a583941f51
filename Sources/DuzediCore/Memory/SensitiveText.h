#pragma once

class QString;

namespace duzedi {

/// Whether a copied text looks like a password, key or token, which no library should keep.
[[nodiscard]] bool looksSensitive(const QString &text);

}
