#pragma once

#include "Editor/Canvas/InitialCanvasState.h"
#include "Shell/Log/LogTexts.h"

namespace duzedi {

struct CanvasPress;

// What the log tells of the editor's canvas.

void logOpening(const CanvasContent &content, const CanvasState &state);
void logPress(const CanvasState &state, const CanvasPress &press);

[[nodiscard]] QString logText(std::optional<AnnotationTool> tool);

}
