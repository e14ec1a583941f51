#pragma once

#include "Editor/Canvas/CanvasState.h"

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
    const auto number = [](double value) {
        const QString text = QString::number(value, 'g', 12);
        return text.contains(u'.') ? text : text + QStringLiteral(".0");
    };
    return QStringLiteral("{%1, %2}").arg(number(point.x), number(point.y));
}

}
