#pragma once

#include "Geometry/Rect.h"

#include <optional>

namespace duzedi {

/// The frame around a text that is selected or typed, in the space of its content rectangle. A narrow text gets a wider
/// one. Its rectangles are upright: all of it turns by `rotation` about `rotationCenter`.
struct TextChromeGeometry {
    Rect contentRect;
    Rect borderRect;
    Rect deleteRect;
    Rect resizeHandleRect;
    Rect rotateHandleRect;
    Point rotationCenter;
    double rotation = 0;

    bool operator==(const TextChromeGeometry &) const = default;
};

enum class TextChromeHit { content, border, deleteButton, resizeHandle, rotateHandle };

[[nodiscard]] TextChromeGeometry makeTextChromeGeometry(const Rect &contentRect, double rotation);
[[nodiscard]] std::optional<TextChromeHit> hitTarget(const TextChromeGeometry &chrome, Point point);

}
