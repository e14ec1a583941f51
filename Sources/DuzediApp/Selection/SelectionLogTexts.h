#pragma once

#include "Geometry/Rect.h"

#include <QString>

namespace duzedi {

/// "40.5", and "12.0" for a whole number.
[[nodiscard]] inline QString logText(double value)
{
    const QString text = QString::number(value, 'g', 12);
    return text.contains(u'.') ? text : text + QStringLiteral(".0");
}

/// "(12.0, 40.5, 300.0, 200.0)": origin and size.
[[nodiscard]] inline QString selectionLogText(const Rect &rect)
{
    return QStringLiteral("(%1, %2, %3, %4)")
        .arg(logText(rect.x), logText(rect.y), logText(rect.width), logText(rect.height));
}

}
