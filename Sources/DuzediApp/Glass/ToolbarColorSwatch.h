#pragma once

#include <QColor>
#include <QPointF>

class QPainter;
class QRectF;

namespace duzedi {

/// The upper and lower end of a swatch's slight gradient.
[[nodiscard]] QColor toolbarSwatchGradientTopColor(const QColor &color);
[[nodiscard]] QColor toolbarSwatchGradientBottomColor(const QColor &color);

/// A round sample of a colour. The chosen one has a brighter rim and a stronger shadow.
struct ToolbarColorSwatch {
    QColor color;
    bool isSelected = false;
    double diameter = 22;

    void paint(QPainter &painter, QPointF center) const;
};

/// The current colour as the icon of a toolbar button.
void paintToolbarCurrentStyleIcon(QPainter &painter, const QRectF &rect, const QColor &color);

/// The colour circle of the button that opens the picker.
void paintMulticolorPickerIcon(QPainter &painter, const QRectF &rect);

}
