#include "Glass/ColorPreviewSwatch.h"

#include "Glass/GlassContainerStyles.h"

#include <QPainter>

namespace duzedi {

void ColorPreviewSwatch::setColor(const QColor &color)
{
    m_color = color;
    update();
}

void ColorPreviewSwatch::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    GlassBox box;
    box.cornerRadius = 6;
    box.fill = m_color;
    box.stroke = QColor(128, 128, 128, 80);
    box.paintSurface(painter, rect());
}

}
