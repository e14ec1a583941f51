#pragma once

#include "Recording/GIFAnnotationTimeline.h"

#include <optional>

namespace duzedi {

/// An annotation while the mouse draws it.
class GIFAnnotationDraft {
public:
    GIFAnnotationDraft(GIFPrototypeTool tool, const GIFPrototypeColor &color, Point start);

    void dragTo(Point point);
    /// As it looks by now.
    [[nodiscard]] GIFPrototypeAnnotationPayload payload() const;
    /// Nothing for a click, or what is too small to have been meant.
    [[nodiscard]] std::optional<GIFPrototypeAnnotationPayload> finished() const;

private:
    GIFPrototypeTool m_tool;
    GIFPrototypeColor m_color;
    std::vector<Point> m_points; // of a stroke; else the two ends
};

}
