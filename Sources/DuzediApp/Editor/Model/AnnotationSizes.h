#pragma once

#include <array>

namespace duzedi {

/// The text sizes that can be chosen, in pixels of the annotated image.
inline constexpr std::array supportedTextFontSizes{8.0, 12.0, 16.0, 24.0, 36.0, 48.0, 60.0, 72.0};
inline constexpr double highlighterWidth = 14;
inline constexpr double newNumberDiameter = 28;
inline constexpr double minimumNumberDiameter = 16;
/// Shapes and redactions drawn smaller than this are dropped.
inline constexpr double minimumShapeSide = 6;
/// Arrows and lines drawn shorter than this are dropped.
inline constexpr double minimumLineLength = 8;

/// The supported size closest to `size`; the smaller of two equally close ones.
[[nodiscard]] double nearestTextFontSize(double size);
/// A whole number from 1 to 20.
[[nodiscard]] double validStrokeWidth(double width);

}
