#pragma once

#include "Geometry/Rect.h"

#include <QPointF>
#include <QRectF>

namespace duzedi {

// For painters that are turned so that y grows upwards: there, coordinates go over as they are.

[[nodiscard]] inline QPointF turned(Point point)
{
    return {point.x, point.y};
}

[[nodiscard]] inline QRectF turned(const Rect &rect)
{
    return {rect.x, rect.y, rect.width, rect.height};
}

}
