#pragma once

#include "Editor/Model/Annotation.h"
#include "Editor/Text/TextBlock.h"

namespace duzedi {

/// What bounds the texts on a surface, in pixels of the annotated image.
struct TextLimits {
    double automaticWidth = 1e6; // where a text without a width of its own wraps
    double minimumFontSize = 0; // smaller texts are shown enlarged, with the same lines

    bool operator==(const TextLimits &) const = default;
};

/// The width that the user gave the text; nothing when it wraps by itself.
[[nodiscard]] std::optional<double> fixedLayoutWidth(const TextAnnotation &text);

/// How much the text is enlarged.
[[nodiscard]] double textMagnification(const TextAnnotation &text, const TextLimits &limits);

/// The lines of a text, the same for typing, selecting, painting and saving.
[[nodiscard]] std::shared_ptr<const TextBlock> textBlock(const TextAnnotation &text, const TextLimits &limits);
/// The upright box of the text, in image pixels.
[[nodiscard]] Rect textBox(const TextAnnotation &text, const TextLimits &limits);

}
