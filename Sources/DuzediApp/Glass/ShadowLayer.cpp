#include "Glass/ShadowLayer.h"

#include <QEvent>
#include <QPainter>

namespace duzedi {

ShadowLayer::ShadowLayer(QWidget *caster)
    : QWidget(caster->parentWidget())
    , m_caster(caster)
{
    setAttribute(Qt::WA_TransparentForMouseEvents);
    setFocusPolicy(Qt::NoFocus);
    caster->installEventFilter(this);
    connect(caster, &QObject::destroyed, this, &QObject::deleteLater);
    follow();
}

void ShadowLayer::setShadow(const SoftShadow &shadow, double cornerRadius)
{
    m_shadow = shadow;
    m_cornerRadius = cornerRadius;
    follow();
    update();
}

bool ShadowLayer::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == m_caster) {
        switch (event->type()) {
        case QEvent::ParentChange:
        case QEvent::Move:
        case QEvent::Resize:
        case QEvent::ShowToParent: // also before the window is on the screen
        case QEvent::HideToParent:
            follow();
            break;
        default:
            break;
        }
    }
    return false;
}

void ShadowLayer::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    const QRect shape(m_caster->pos() - pos(), m_caster->size());
    m_shadow.paintAround(painter, shape, m_cornerRadius);
}

void ShadowLayer::follow()
{
    if (parentWidget() != m_caster->parentWidget())
        setParent(m_caster->parentWidget());
    setVisible(parentWidget() && !m_caster->isWindow() && m_caster->isVisibleTo(parentWidget()));
    setGeometry(m_caster->geometry().marginsAdded(m_shadow.margins()));
    lower(); // below the neighbours too
}

}
