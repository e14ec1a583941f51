#pragma once

#include "Editor/Toolbars/ScreenshotToolbarImplementation.h"
#include "Glass/GlassIconButton.h"

namespace duzedi {

/// The sizes, in points, in which the two looks of the editor's bars differ.
struct ToolbarMetrics {
    GlassIconButton::Look buttonLook;
    int buttonSize;
    double symbolSize;
    int optionsSpacing; // between the controls of the options bar
    bool dividesTools; // thin lines between the groups of the primary toolbar
    bool showsWidthSymbol; // beside the slider
    int widthSliderLength;
    int fontSizeMenuWidth;

    [[nodiscard]] static const ToolbarMetrics &of(ScreenshotToolbarImplementation implementation);
};

}
