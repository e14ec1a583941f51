#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Shell/Log/LogTexts.h"

namespace duzedi {

[[nodiscard]] inline QString logText(std::optional<AnnotationTool> tool)
{
    return tool ? rawValue(*tool) : QStringLiteral("nil");
}

}
