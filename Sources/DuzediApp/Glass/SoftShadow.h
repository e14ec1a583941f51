#pragma once

#include <QColor>
#include <QMargins>

class QPainter;
class QRectF;

namespace duzedi {

/// The shadow of a rounded rectangle. A positive offset moves it down.
struct SoftShadow {
    QColor color = Qt::transparent;
    double radius = 0; // of the blur, in points
    double yOffset = 0;

    /// How far the shadow can be seen beyond the shape.
    [[nodiscard]] QMargins margins() const;

    /// Draws it around `rect`, and nothing inside, so that a translucent shape keeps its colour.
    /// Blurred once for each kind of shape; safe on any thread.
    void paintAround(QPainter &painter, const QRectF &rect, double cornerRadius) const;
    /// Also inside, for what is painted over it and doesn't cover all of `rect`.
    void paintBelow(QPainter &painter, const QRectF &rect, double cornerRadius) const;

    bool operator==(const SoftShadow &) const = default;

private:
    void paint(QPainter &painter, const QRectF &rect, double cornerRadius, bool isHollow) const;
};

}
