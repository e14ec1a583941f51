#pragma once

#include "Geometry/Rect.h"

#include <QString>

namespace duzedi {

/// "(12.0, 40.5, 300.0, 200.0)": origin and size.
[[nodiscard]] inline QString selectionLogText(const Rect &rect)
{
    const auto number = [](double value) {
        const QString text = QString::number(value, 'g', 12);
        return text.contains(u'.') ? text : text + QStringLiteral(".0");
    };
    return QStringLiteral("(%1, %2, %3, %4)")
        .arg(number(rect.x), number(rect.y), number(rect.width), number(rect.height));
}

}
