#include "Recording/GIFAnnotationCanvasView.h"

#include <gtest/gtest.h>

using namespace duzedi;

TEST(GIFAnnotationCanvas, ShowsAHighlighterAlthoughItIsTranslucent)
{
    GIFAnnotationPrototypeSession session([] { return 0.0; });
    const GIFAnnotationCanvasView canvas({100, 100, 400, 200}, session);
    session.commit(
        GIFPrototypeStrokeAnnotation{.points = {{50, 100}, {350, 100}}, .lineWidth = 12, .isHighlighter = true});
    const QRect shown = canvas.mask().boundingRect();
    EXPECT_GE(shown.width(), 300);
    EXPECT_GE(shown.height(), 10);
}
