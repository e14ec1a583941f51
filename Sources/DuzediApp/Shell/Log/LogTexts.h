#pragma once

#include "Geometry/Rect.h"

#include <QString>

#include <concepts>

/// Values as the log shows them.
namespace duzedi {

/// Nothing else is taken for a bool.
[[nodiscard]] QString logText(std::same_as<bool> auto value)
{
    return value ? QStringLiteral("true") : QStringLiteral("false");
}

/// "40.5", and "12.0" for a whole number.
[[nodiscard]] inline QString logText(double value)
{
    const QString text = QString::number(value, 'g', 12);
    return text.contains(u'.') ? text : text + QStringLiteral(".0");
}

/// "{12.0, 40.5}"
[[nodiscard]] inline QString logText(Point point)
{
    return QStringLiteral("{%1, %2}").arg(logText(point.x), logText(point.y));
}

/// "{{x, y}, {width, height}}"
[[nodiscard]] inline QString logText(const Rect &rect)
{
    return QStringLiteral("{{%1, %2}, {%3, %4}}").arg(rect.x).arg(rect.y).arg(rect.width).arg(rect.height);
}

/// "(12.0, 40.5, 300.0, 200.0)": origin and size.
[[nodiscard]] inline QString selectionLogText(const Rect &rect)
{
    return QStringLiteral("(%1, %2, %3, %4)")
        .arg(logText(rect.x), logText(rect.y), logText(rect.width), logText(rect.height));
}

}
