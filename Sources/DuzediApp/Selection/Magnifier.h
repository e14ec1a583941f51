#pragma once

#include "Selection/MagnifierColorSample.h"
#include "Selection/MagnifierVisualTheme.h"

#include "Geometry/UpwardSpace.h"

#include <QImage>

#include <optional>

class QPainter;

namespace duzedi {

/// The loupe beside the pointer: the pixels around it, where it is, and the colour under it.
class Magnifier {
public:
    /// `picture` shows the whole of `bounds`, with `scale` pixels a point.
    Magnifier(QImage picture, const Rect &bounds, double scale, const MagnifierVisualTheme &theme);

    /// Where the loupe goes: above and to the right of the pointer, or where there is room.
    [[nodiscard]] static Rect frame(Point pointer, const Rect &bounds);
    /// The part of the view that the loupe covers, its shadow included.
    [[nodiscard]] QRect paintedRect(Point pointer) const;

    /// Nothing outside the picture.
    [[nodiscard]] std::optional<MagnifierColorSample> sample(Point pointer) const;
    /// What to show at `paintedRect`, in device pixels.
    [[nodiscard]] QImage image(Point pointer, MagnifierColorFormat format) const;

private:
    [[nodiscard]] QPoint pixelAt(Point pointer) const;
    [[nodiscard]] QImage emptyPanel() const;
    void paintLens(QPainter &painter, const QRect &lens, QPoint pixel) const;
    void paintReadout(QPainter &painter, const QRectF &area, Point pointer, MagnifierColorFormat format) const;
    void paintSwatch(QPainter &painter, const QRectF &circle, const std::optional<MagnifierColorSample> &sample) const;
    double paintKeyCap(QPainter &painter, double right, double top, const QString &text) const;

    QImage m_picture;
    Rect m_bounds;
    UpwardSpace m_space;
    double m_scale;
    const MagnifierVisualTheme &m_theme;
    QImage m_panel; // with its shadow, and a hole for the lens
};

}
