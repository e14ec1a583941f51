#pragma once

#include "Background/BackgroundComposition.h"

namespace duzedi {

/// Where a screenshot lies on its canvas, in pixels of the finished picture with y growing upwards.
struct BackgroundLayout {
    /// How far a frame reaches beyond the screenshot on each side.
    struct FrameInsets {
        double top = 0;
        double left = 0;
        double bottom = 0;
        double right = 0;
    };

    Size canvasSize;
    Rect contentRect; // as large as the screenshot, on whole pixels: it stays as sharp as it was
    Rect frameRect; // around the screenshot with its frame

    [[nodiscard]] static BackgroundLayout make(Size contentSize, const BackgroundComposition &composition);
    [[nodiscard]] static FrameInsets frameInsets(BackgroundFrameStyle style, Size contentSize);

    /// The offset that brings the screenshot to this place on its canvas, or as near as the canvas allows.
    [[nodiscard]] static Size contentOffset(Point contentOrigin, Size contentSize,
                                            const BackgroundComposition &composition);

    /// Where the whole canvas lies when the screenshot is shown in `shownContent`.
    [[nodiscard]] Rect canvasAround(const Rect &shownContent) const;
    /// How much larger than in the finished picture things are then.
    [[nodiscard]] double scaleOf(const Rect &shownContent) const;

    bool operator==(const BackgroundLayout &) const = default;
};

}
