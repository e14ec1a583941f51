#pragma once

#include "Geometry/Rect.h"

#include <array>
#include <optional>

namespace duzedi::SelectionHandles {

/// A handle sits at these fractions of the selection's width and height, and moves the edges that it sits on.
struct Handle {
    double x = 0;
    double y = 0;

    [[nodiscard]] bool isCorner() const { return x != 0.5 && y != 0.5; }
    bool operator==(const Handle &) const = default;
};

/// In the order in which they catch the pointer where they overlap.
inline constexpr std::array<Handle, 8> all{{{0, 0}, {0.5, 0}, {1, 0}, {1, 0.5}, {0, 1}, {0.5, 1}, {1, 1}, {0, 0.5}}};

/// The square that is drawn for a handle, on whole device pixels.
[[nodiscard]] Rect frame(Handle handle, const Rect &selection, double scale);

[[nodiscard]] std::optional<Handle> at(Point point, const Rect &selection, double scale);

/// The selection with the handle's edges at `point`. The others stay, and 20 points between them.
[[nodiscard]] Rect resized(const Rect &selection, Handle handle, Point point);

}
