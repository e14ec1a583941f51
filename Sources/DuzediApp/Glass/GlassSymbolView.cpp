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

void GlassSymbolView::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    SymbolImageResolver::paint(painter, rect(), m_name, m_size, palette().color(foregroundRole()));
}

}
