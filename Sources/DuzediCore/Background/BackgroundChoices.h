#pragma once

#include "Values/TextEnum.h"

#include <QString>

namespace duzedi {

/// A colour with components from 0 to 1, kept as stored.
struct StoredColor {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;

    static const StoredColor white;
    static const StoredColor slate;

    bool operator==(const StoredColor &) const = default;
};

inline constexpr StoredColor StoredColor::white{1, 1, 1, 1};
inline constexpr StoredColor StoredColor::slate{0.118, 0.141, 0.192, 1};

/// The shape of the canvas around a screenshot.
struct CanvasAspectPreset {
    enum class Shape { automatic, square, portrait, landscape, story, custom };

    Shape shape = Shape::automatic;
    double width = 0; // of a custom shape only
    double height = 0; // of a custom shape only

    static CanvasAspectPreset custom(double width, double height) { return {Shape::custom, width, height}; }
    /// "Auto", "4:5" … the same in every language.
    [[nodiscard]] QString displayName() const;

    bool operator==(const CanvasAspectPreset &) const = default;
};
constexpr std::string_view rawValueList(CanvasAspectPreset::Shape)
{
    return "automatic,square,portrait,landscape,story,custom";
}

/// The nine places of the screenshot on its canvas, row by row from the top left.
DUZEDI_TEXT_ENUM(CanvasAlignment, topLeading, top, topTrailing, leading, center, trailing, bottomLeading, bottom,
                 bottomTrailing)

/// Whether a captured window keeps its own shadow.
DUZEDI_TEXT_ENUM(WindowShadowMode, keep, trim)

DUZEDI_TEXT_ENUM(BackgroundFrameStyle, none, browserLight, browserDark, iphoneLight, iphoneDark, macbookLight,
                 macbookDark)

/// Formats of social networks.
DUZEDI_TEXT_ENUM(BackgroundTemplatePreset, xPost, linkedInPost, productHuntGallery, wechatCover, xiaohongshuCover)

/// How a background image is shown.
struct BackgroundImageAdjustment {
    double brightness = 1;
    double blurRadius = 0;
    double scale = 1;
    double offsetX = 0;
    double offsetY = 0;

    bool operator==(const BackgroundImageAdjustment &) const = default;
};

}
