#include "Editor/Toolbars/ToolbarMetrics.h"

namespace duzedi {

const ToolbarMetrics &ToolbarMetrics::of(ScreenshotToolbarImplementation implementation)
{
    static constexpr ToolbarMetrics classic{.buttonLook = GlassIconButton::Look::toolbar,
                                            .buttonSize = 30,
                                            .symbolSize = 17,
                                            .optionsSpacing = 8,
                                            .dividesTools = true,
                                            .showsWidthSymbol = false,
                                            .widthSliderLength = 92,
                                            .fontSizeMenuWidth = 94};
    static constexpr ToolbarMetrics floating{.buttonLook = GlassIconButton::Look::floating,
                                             .buttonSize = 34,
                                             .symbolSize = 18,
                                             .optionsSpacing = 6,
                                             .dividesTools = false,
                                             .showsWidthSymbol = true,
                                             .widthSliderLength = 66,
                                             .fontSizeMenuWidth = 76};
    return implementation == ScreenshotToolbarImplementation::appKit ? classic : floating;
}

}
