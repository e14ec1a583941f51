#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Selection/SelectionLogTexts.h"

namespace duzedi {

[[nodiscard]] inline QString logText(bool value)
{
    return value ? QStringLiteral("true") : QStringLiteral("false");
}

[[nodiscard]] inline QString logText(std::optional<AnnotationTool> tool)
{
    return tool ? rawValue(*tool) : QStringLiteral("nil");
}

/// "{12.0, 40.5}"
[[nodiscard]] inline QString logText(Point point)
{
    return QStringLiteral("{%1, %2}").arg(logText(point.x), logText(point.y));
}

}
