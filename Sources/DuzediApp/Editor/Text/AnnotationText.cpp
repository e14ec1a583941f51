#include "Editor/Text/AnnotationText.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

std::optional<double> fixedLayoutWidth(const TextAnnotation &text)
{
    // Texts of old had this width without anyone having chosen it.
    constexpr double formerDefaultWidth = 220;
    if (text.layoutWidth && std::abs(*text.layoutWidth - formerDefaultWidth) <= 0.5)
        return std::nullopt;
    return text.layoutWidth;
}

std::shared_ptr<const TextBlock> textBlock(const TextAnnotation &text, const TextLimits &limits)
{
    const auto width = fixedLayoutWidth(text);
    return textBlock({.text = text.text,
                      .fontSize = std::max(text.fontSize, limits.minimumFontSize),
                      .preferredWidth = width,
                      .minimumWidth = 1,
                      .maximumWidth = std::max(width.value_or(limits.automaticWidth), 1.0)});
}

Rect textBox(const TextAnnotation &text, const TextLimits &limits)
{
    return Rect::at(text.origin, textBlock(text, limits)->size());
}

}
