#include "Glass/ColorSwatchButton.h"

#include "Glass/BackgroundColorPickerLogic.h"
#include "Glass/ToolbarColorSwatch.h"

#include <QPainter>

namespace duzedi {

namespace {

constexpr int diameter = 22;

}

ColorSwatchButton::ColorSwatchButton(const QColor &color, QWidget *parent)
    : QAbstractButton(parent)
{
    setCheckable(true);
    setFocusPolicy(Qt::TabFocus);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    setColor(color);
}

void ColorSwatchButton::setColor(const QColor &color)
{
    if (color == m_color)
        return;
    m_color = color;
    setAccessibleName(BackgroundColorPickerLogic::hexString(color));
    update();
}

void ColorSwatchButton::setOutlined(bool outlined)
{
    m_outlined = outlined;
    update();
}

QSize ColorSwatchButton::sizeHint() const
{
    return {diameter + 6, diameter + 8}; // with its shadow
}

void ColorSwatchButton::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    const QPointF center = QRectF(rect()).center();
    if (underMouse() && !isDown() && !isChecked()) {
        painter.translate(center);
        painter.scale(1.14, 1.14);
        painter.translate(-center);
    }
    painter.setOpacity(isDown() ? 0.8 : 1);
    ToolbarColorSwatch{m_color, isChecked(), diameter, m_outlined}.paint(painter, center);
}

void ColorSwatchButton::enterEvent(QEnterEvent *event)
{
    QAbstractButton::enterEvent(event);
    update();
}

void ColorSwatchButton::leaveEvent(QEvent *event)
{
    QAbstractButton::leaveEvent(event);
    update();
}

}
