#pragma once

#include <QColor>
#include <QPointF>

class QPainter;
class QRectF;

namespace duzedi {

/// The upper and lower end of a swatch's slight gradient.
[[nodiscard]] QColor toolbarSwatchGradientTopColor(const QColor &color);
[[nodiscard]] QColor toolbarSwatchGradientBottomColor(const QColor &color);

/// A round sample of a colour. The chosen one has a ring around it.
struct ToolbarColorSwatch {
    QColor color;
    bool isSelected = false;
    double diameter = 22;
    bool isOutlined = false; // flat, as in the older look of the classic toolbars

    void paint(QPainter &painter, QPointF center) const;

private:
    void paintOutlined(QPainter &painter, QPointF center) const;
};

/// The current colour as the icon of a toolbar button.
void paintToolbarCurrentStyleIcon(QPainter &painter, const QRectF &rect, const QColor &color);

/// The colour circle of the button that opens the picker.
void paintMulticolorPickerIcon(QPainter &painter, const QRectF &rect);

}
