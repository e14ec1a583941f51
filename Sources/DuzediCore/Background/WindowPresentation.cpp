#include "Background/WindowPresentation.h"

#include "Background/BackgroundSuggestions.h"

#include <algorithm>

namespace duzedi {

namespace {

using Source = BackgroundSource;

bool isPicture(const Source &source)
{
    return source.as<Source::CustomImage>() || source.as<Source::DesktopWallpaper>();
}

bool isColored(const Source &source)
{
    return source.as<Source::Preset>() || source.as<StoredColor>();
}

void makeClean(BackgroundComposition &composition)
{
    composition.source = {Source::Transparent{}};
    composition.aspectPreset = {CanvasAspectPreset::Shape::automatic};
    composition.padding = 28;
    composition.shadowStrength = 0;
    composition.cornerRadius = 0;
    composition.imageAdjustment = {};
    composition.frameStyle = BackgroundFrameStyle::none;
    composition.windowShadowMode = WindowShadowMode::trim;
}

void makeElevated(BackgroundComposition &composition, Size contentSize)
{
    if (!isColored(composition.source))
        composition.source = {Source::Preset{QStringLiteral("cream-note")}};
    composition.aspectPreset = recommendedAspectPreset(contentSize);
    composition.padding = 84;
    composition.shadowStrength = 68;
    composition.cornerRadius = 22;
    composition.imageAdjustment = {};
    composition.frameStyle = BackgroundFrameStyle::none;
    composition.windowShadowMode = WindowShadowMode::keep;
}

void makeShowcase(BackgroundComposition &composition, Size contentSize)
{
    if (composition.source.as<Source::CustomImage>())
        composition.imageAdjustment = {0.93, 4, 1.03};
    else if (composition.source.as<Source::DesktopWallpaper>())
        composition.imageAdjustment = {0.86, 12, 1.05};
    else
        composition.imageAdjustment = {0.84, 14, 1.06};
    if (!isPicture(composition.source))
        composition.source = {Source::DesktopWallpaper{}};

    const double side = std::max(std::min(contentSize.width, contentSize.height), 1.0);
    composition.aspectPreset = {CanvasAspectPreset::Shape::landscape};
    composition.padding = std::clamp(4 * roundAway(side * 0.146 / 4), 108.0, 152.0);
    composition.shadowStrength = std::clamp(roundAway(side * 0.02 + 84), 92.0, 100.0);
    composition.cornerRadius = std::clamp(2 * roundAway((side * 0.016 + 18) / 2), 24.0, 34.0);
    composition.windowShadowMode = WindowShadowMode::keep;
}

BackgroundImageAdjustment adjustmentOnWallpaper(const Source &before)
{
    if (before.as<Source::CustomImage>())
        return {0.95, 2, 1.01};
    return before.as<Source::DesktopWallpaper>() ? BackgroundImageAdjustment{0.92, 6, 1.02}
                                                 : BackgroundImageAdjustment{0.9, 8, 1.03};
}

void raise(BackgroundComposition &composition, double padding, double shadowStrength, double cornerRadius)
{
    composition.padding = std::max(composition.padding, padding);
    composition.shadowStrength = std::max(composition.shadowStrength, shadowStrength);
    composition.cornerRadius = std::max(composition.cornerRadius, cornerRadius);
    composition.windowShadowMode = WindowShadowMode::keep;
}

}

BackgroundComposition applied(BackgroundWindowQuickMode mode, BackgroundComposition composition, Size contentSize)
{
    composition.alignment = CanvasAlignment::center;
    composition.contentOffset = {};
    composition.appliedTemplateID.reset();
    switch (mode) {
    case BackgroundWindowQuickMode::clean:
        makeClean(composition);
        break;
    case BackgroundWindowQuickMode::elevated:
        makeElevated(composition, contentSize);
        break;
    case BackgroundWindowQuickMode::showcase:
        makeShowcase(composition, contentSize);
        break;
    }
    return composition;
}

BackgroundComposition applied(WindowPresentationMode mode, BackgroundComposition composition)
{
    switch (mode) {
    case WindowPresentationMode::transparent:
        composition.source = {Source::Transparent{}};
        composition.shadowStrength = 0;
        composition.cornerRadius = 0;
        composition.imageAdjustment = {};
        composition.frameStyle = BackgroundFrameStyle::none;
        composition.windowShadowMode = WindowShadowMode::trim;
        break;
    case WindowPresentationMode::solid:
        if (!composition.source.as<StoredColor>())
            composition.source = {StoredColor{0.944, 0.95, 0.968, 1}};
        composition.imageAdjustment = {};
        raise(composition, 88, 78, 24);
        break;
    case WindowPresentationMode::wallpaper:
        composition.imageAdjustment = adjustmentOnWallpaper(composition.source);
        composition.source = {Source::DesktopWallpaper{}};
        raise(composition, 108, 92, 28);
        break;
    }
    return composition;
}

std::optional<BackgroundWindowQuickMode> inferredWindowQuickMode(const BackgroundComposition &composition)
{
    const bool isBare = composition.frameStyle == BackgroundFrameStyle::none;
    if (composition.windowShadowMode == WindowShadowMode::trim) {
        const bool isClean = composition.source.as<Source::Transparent>() && isBare && composition.padding <= 40
            && composition.cornerRadius <= 2 && composition.shadowStrength <= 8;
        return isClean ? std::optional(BackgroundWindowQuickMode::clean) : std::nullopt;
    }
    if (isBare && composition.padding >= 72 && composition.padding <= 92 && isColored(composition.source))
        return BackgroundWindowQuickMode::elevated;
    const BackgroundImageAdjustment &picture = composition.imageAdjustment;
    if (isPicture(composition.source) && composition.padding >= 108 && composition.cornerRadius >= 24
        && picture.scale >= 1.03 && picture.brightness <= 0.95 && picture.blurRadius >= 3)
        return BackgroundWindowQuickMode::showcase;
    return std::nullopt;
}

std::optional<WindowPresentationMode> windowPresentationMode(const BackgroundComposition &composition)
{
    if (composition.source.as<Source::Transparent>())
        return WindowPresentationMode::transparent;
    if (composition.source.as<StoredColor>())
        return WindowPresentationMode::solid;
    if (composition.source.as<Source::DesktopWallpaper>())
        return WindowPresentationMode::wallpaper;
    return std::nullopt;
}

}
