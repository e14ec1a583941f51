#pragma once

#include "Geometry/Rect.h"

#include <QPointF>
#include <QRectF>
#include <QSizeF>

namespace duzedi {

/// A surface whose own coordinates grow downwards (a widget, an image), seen with y growing upwards.
struct UpwardSpace {
    double height = 0;

    [[nodiscard]] QPointF down(Point point) const { return {point.x, height - point.y}; }
    [[nodiscard]] QRectF down(const Rect &rect) const
    {
        return {rect.x, height - rect.maxY(), rect.width, rect.height};
    }
    [[nodiscard]] Point up(QPointF point) const { return {point.x(), height - point.y()}; }
    [[nodiscard]] Rect up(const QRectF &rect) const
    {
        return {rect.x(), height - rect.y() - rect.height(), rect.width(), rect.height()};
    }
};

/// Of a widget, an image or a screen: a size is the same in both directions.
[[nodiscard]] inline Size sizeOf(QSizeF size)
{
    return {size.width(), size.height()};
}

}
