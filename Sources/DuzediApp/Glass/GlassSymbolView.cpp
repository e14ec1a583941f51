#include "Glass/GlassSymbolView.h"

#include "Glass/SymbolImageResolver.h"

#include <QPainter>

#include <cmath>

namespace duzedi {

GlassSymbolView::GlassSymbolView(const QString &name, double size, GlassTextLevel level, QWidget *parent)
    : QWidget(parent)
    , m_name(name)
    , m_size(size)
{
    const int side = static_cast<int>(std::ceil(size));
    setFixedSize(side, side);
    setForegroundRole(glassTextRole(level));
}

void GlassSymbolView::setSymbol(const QString &name)
{
    m_name = name;
    update();
}

void GlassSymbolView::setTint(const QColor &color)
{
    m_tint = color;
    update();
}

void GlassSymbolView::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    const QColor color = m_tint.isValid() ? m_tint : palette().color(foregroundRole());
    SymbolImageResolver::paint(painter, rect(), m_name, m_size, color);
}

}
