#include "Glass/GlassContainer.h"

#include "Glass/GlassAppearance.h"
#include "Glass/ShadowLayer.h"

#include <QEvent>
#include <QPainter>

namespace duzedi {

GlassContainer::GlassContainer(Style style, QWidget *parent)
    : QWidget(parent)
    , m_style(std::move(style))
    , m_shadow(new ShadowLayer(this))
{
    updateShadow();
}

void GlassContainer::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    m_style(glassTheme(*this)).paintSurface(painter, rect());
}

void GlassContainer::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() == QEvent::PaletteChange)
        updateShadow();
}

void GlassContainer::updateShadow()
{
    const GlassBox box = m_style(glassTheme(*this));
    m_shadow->setShadow(box.shadow, box.cornerRadius);
}

GlassContainer::Style glassPanelStyle(const GlassPanelSurface &surface)
{
    return [surface](const RuzidizoGlassTheme &theme) { return surface.box(theme); };
}

GlassContainer::Style glassControlGroupStyle(double cornerRadius)
{
    return [cornerRadius](const RuzidizoGlassTheme &theme) { return glassControlGroup(theme, cornerRadius); };
}

GlassContainer::Style glassSearchFieldStyle(double cornerRadius)
{
    return [cornerRadius](const RuzidizoGlassTheme &theme) { return glassSearchField(theme, cornerRadius); };
}

}
