#pragma once

#include "Editor/Canvas/CanvasState.h"

/// The current tool and style. A choice also restyles the selected annotation where it can.
namespace duzedi {

/// The same tool again puts it away; the selection can be adjusted then.
void toggleTool(CanvasState &state, AnnotationTool tool);

void chooseShapeKind(CanvasState &state, ShapeKind kind);
void chooseShapeFillMode(CanvasState &state, ShapeFillMode mode);
void chooseArrowStyle(CanvasState &state, ArrowStyle style);
void chooseRedactionMode(CanvasState &state, RedactionMode mode);
void chooseTextFontSize(CanvasState &state, double size);

struct StrokeWidthChoice {
    double width = 0;
    AnnotationTool tool = AnnotationTool::shape;
};

/// Returns what is to be remembered; nothing when there is neither a tool nor a selection for the width.
std::optional<StrokeWidthChoice> chooseStrokeWidth(CanvasState &state, double width);

/// Colours new annotations, the text being typed and the selected text. While a colour is only tried out there is
/// nothing to take back yet.
void chooseColor(CanvasState &state, const QColor &color, bool recordsUndo);

/// The width that the bars show: of the selected annotation, else for the selected tool.
[[nodiscard]] double currentStrokeWidth(const CanvasState &state);
/// Makes the style of the selected annotation the current one.
void adoptSelectedStyle(CanvasState &state);

}
