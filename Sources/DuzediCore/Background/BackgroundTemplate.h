#pragma once

#include "Background/BackgroundComposition.h"

#include <array>

namespace duzedi {

/// The canvas and the finish that suit the place where a picture will be shown.
struct BackgroundTemplate {
    BackgroundTemplatePreset id;
    Size canvas; // only its shape counts: the screenshot keeps its pixels
    BackgroundFrameStyle frameStyle;
    double padding;
    double shadowStrength;
    double cornerRadius;

    static const std::array<BackgroundTemplate, 5> &all();
};

/// The same background, arranged as the template asks.
[[nodiscard]] BackgroundComposition applied(BackgroundTemplatePreset id, BackgroundComposition composition);

}
