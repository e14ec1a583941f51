#include "Background/BackgroundSuggestions.h"

#include "Preferences/AppPreferences.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace duzedi {

namespace {

using Shape = CanvasAspectPreset::Shape;

/// By the kind of source, for a window and for a region.
struct SourceHabits {
    double windowRadius;
    double regionRadius;
    double windowShadow;
    double regionShadow;
    double padding; // more or less of the smaller side
};

const SourceHabits &habits(const BackgroundSource &source)
{
    // In the order of the source's kinds.
    static constexpr std::array<SourceHabits, 5> table{{
        {0, 0, 18, 0, -0.02}, // transparent
        {24, 22, 88, 66, 0}, // preset
        {30, 38, 100, 100, 0.01}, // desktop wallpaper
        {30, 40, 100, 96, 0.01}, // custom image
        {18, 14, 72, 44, 0}, // solid colour
    }};
    return table.at(source.value.index());
}

double smallerSide(Size size)
{
    return std::max(std::min(size.width, size.height), 1.0);
}

double paddingFactor(const CanvasAspectPreset &preset)
{
    switch (preset.shape) {
    case Shape::automatic:
    case Shape::story:
        return 0.1;
    case Shape::square:
        return 0.12;
    case Shape::portrait:
        return 0.115;
    case Shape::landscape:
        return 0.085;
    case Shape::custom:
        return preset.height > preset.width ? 0.11 : 0.085;
    }
    return 0;
}

double radiusStep(double side)
{
    if (side < 520)
        return -2;
    if (side < 900)
        return 0;
    return side < 1400 ? 4 : 6;
}

}

CanvasAspectPreset recommendedAspectPreset(Size contentSize)
{
    const double ratio = std::max(contentSize.width, 1.0) / std::max(contentSize.height, 1.0);
    if (ratio >= 1.28)
        return {Shape::landscape};
    if (ratio <= 0.62)
        return {Shape::story};
    return {ratio <= 0.9 ? Shape::portrait : Shape::square};
}

double recommendedCornerRadius(const BackgroundSource &source, const BackgroundSubject &subject)
{
    if (source.as<BackgroundSource::Transparent>())
        return 0;
    const SourceHabits &habit = habits(source);
    const double base = subject.context == CaptureContext::window ? habit.windowRadius : habit.regionRadius;
    return std::clamp(2 * roundAway((base + radiusStep(smallerSide(subject.size))) / 2), 0.0, 48.0);
}

double recommendedPadding(const BackgroundComposition &composition, const BackgroundSubject &subject)
{
    const bool isWindow = subject.context == CaptureContext::window;
    const double factor =
        paddingFactor(composition.aspectPreset) + habits(composition.source).padding + (isWindow ? 0.035 : 0);
    return std::clamp(4 * roundAway(smallerSide(subject.size) * factor / 4), 24.0, isWindow ? 192.0 : 160.0);
}

BackgroundComposition balancedComposition(BackgroundComposition composition, const BackgroundSubject &subject)
{
    const SourceHabits &habit = habits(composition.source);
    composition.aspectPreset = recommendedAspectPreset(subject.size);
    composition.padding = recommendedPadding(composition, subject);
    composition.alignment = CanvasAlignment::center;
    composition.contentOffset = {};
    composition.shadowStrength = subject.context == CaptureContext::window ? habit.windowShadow : habit.regionShadow;
    composition.cornerRadius = recommendedCornerRadius(composition.source, subject);
    return composition;
}

InitialBackground initialBackground(const AppPreferences &preferences, const BackgroundSubject &subject)
{
    if (const auto &id = preferences.defaultBackgroundPresetID) {
        for (const SavedBackgroundPreset &preset : preferences.savedBackgroundPresets) {
            if (preset.id == *id)
                return {preset.composition, id};
        }
    }
    if (preferences.lastBackgroundComposition)
        return {*preferences.lastBackgroundComposition, {}};
    return {balancedComposition({}, subject), {}};
}

}
