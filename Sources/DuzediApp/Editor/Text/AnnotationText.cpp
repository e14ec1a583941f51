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

double textMagnification(const TextAnnotation &text, const TextLimits &limits)
{
    return std::max(1.0, limits.minimumFontSize / std::max(text.fontSize, 0.01));
}

std::shared_ptr<const TextBlock> textBlock(const TextAnnotation &text, const TextLimits &limits)
{
    const double magnification = textMagnification(text, limits);
    const auto width = fixedLayoutWidth(text);
    return textBlock({.text = text.text,
                      .fontSize = text.fontSize * magnification,
                      .preferredWidth = width ? std::optional(*width * magnification) : std::nullopt,
                      .minimumWidth = 1,
                      .maximumWidth = std::max(width.value_or(limits.automaticWidth) * magnification, 1.0)});
}

Rect textBox(const TextAnnotation &text, const TextLimits &limits)
{
    return Rect::at(text.origin, textBlock(text, limits)->size());
}

}
