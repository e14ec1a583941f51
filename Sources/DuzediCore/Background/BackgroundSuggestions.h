#pragma once

#include "Background/BackgroundComposition.h"

#include <optional>

namespace duzedi {

struct AppPreferences;

/// What a screenshot shows, as far as its background cares.
enum class CaptureContext { region, window };

struct BackgroundSubject {
    Size size; // of the screenshot, in pixels
    CaptureContext context = CaptureContext::region;

    bool operator==(const BackgroundSubject &) const = default;
};

[[nodiscard]] CanvasAspectPreset recommendedAspectPreset(Size contentSize);
[[nodiscard]] double recommendedCornerRadius(const BackgroundSource &source, const BackgroundSubject &subject);
/// For the composition's own canvas shape.
[[nodiscard]] double recommendedPadding(const BackgroundComposition &composition, const BackgroundSubject &subject);

/// The same background with a canvas, a margin, a shadow and corners that suit the screenshot.
[[nodiscard]] BackgroundComposition balancedComposition(BackgroundComposition composition,
                                                        const BackgroundSubject &subject);

/// What a background begins with.
struct InitialBackground {
    BackgroundComposition composition;
    std::optional<QString> savedPresetID; // when it is one that the user saved

    bool operator==(const InitialBackground &) const = default;
};
/// The user's default, else what was used last, else what suits the screenshot.
[[nodiscard]] InitialBackground initialBackground(const AppPreferences &preferences, const BackgroundSubject &subject);

}
