#pragma once

#include "Geometry/Rect.h"

#include <QString>

namespace duzedi {

/// "{{x, y}, {width, height}}"
[[nodiscard]] inline QString logText(const Rect &rect)
{
    return QStringLiteral("{{%1, %2}, {%3, %4}}").arg(rect.x).arg(rect.y).arg(rect.width).arg(rect.height);
}

}
