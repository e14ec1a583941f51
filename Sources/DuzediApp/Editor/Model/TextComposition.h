#pragma once

#include <QString>

namespace duzedi {

/// What an input method is still putting together. Positions count from its start.
struct TextComposition {
    QString text;
    int caret = 0;
    // The part that is being converted, where it isn't all of it.
    int clauseStart = 0;
    int clauseEnd = 0;

    [[nodiscard]] bool isEmpty() const { return text.isEmpty(); }
    bool operator==(const TextComposition &) const = default;
};

}
