#include "Thumbnails/FloatingThumbnailPanel.h"

#include "Glass/GlassAppearance.h"
#include "Screen/ScreenGrabber.h"

#include <QApplication>
#include <QMouseEvent>

namespace duzedi {

namespace {

constexpr int appearTime = 200; // milliseconds
constexpr int glideTime = 220;
constexpr int vanishTime = 140;
constexpr double rise = 10; // points, while a card appears

}

// Windows of this kind are left alone by window managers: they get no focus and stay on every workspace.
FloatingThumbnailPanel::FloatingThumbnailPanel()
    : GlassFloatingPanel(
        nullptr, Qt::Tool | Qt::WindowStaysOnTopHint | Qt::BypassWindowManagerHint | Qt::WindowDoesNotAcceptFocus)
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_X11NetWmWindowTypeNotification);
    setAttribute(Qt::WA_QuitOnClose, false);
    ScreenGrabber::neverCapture(this);

    m_motion.setStartValue(0.0);
    m_motion.setEndValue(1.0);
    m_motion.setEasingCurve(QEasingCurve::OutCubic);
    connect(&m_motion, &QVariantAnimation::valueChanged, this, [this](const QVariant &value) {
        const double share = value.toDouble();
        assume({m_from.position + (m_to.position - m_from.position) * share,
                m_from.opacity + (m_to.opacity - m_from.opacity) * share});
    });
    connect(&m_motion, &QVariantAnimation::finished, this, [this] {
        if (m_isVanishing)
            deleteLater();
    });
}

void FloatingThumbnailPanel::place(const QRect &frame)
{
    m_size = frame.size();
    const Pose pose{frame.topLeft(), 1};
    if (!m_isPlaced) {
        m_isPlaced = true;
        assume({pose.position + QPointF(0, rise), 0});
        setVisible(!m_isSuppressed);
        moveTo(pose, appearTime);
    } else if (m_to.position != pose.position) {
        moveTo(pose, glideTime);
    }
}

void FloatingThumbnailPanel::setSuppressed(bool suppressed)
{
    m_isSuppressed = suppressed;
    if (m_isPlaced)
        setVisible(!suppressed);
}

void FloatingThumbnailPanel::vanish()
{
    m_isVanishing = true;
    setAttribute(Qt::WA_TransparentForMouseEvents);
    moveTo({m_to.position, 0}, vanishTime);
}

void FloatingThumbnailPanel::moveTo(const Pose &pose, int milliseconds)
{
    m_motion.stop();
    m_from = m_now;
    m_to = pose;
    // Without transparency there is nothing to fade, and what nobody sees needs no time.
    const bool isSeen = isVisible() && (GlassAppearance::shared().isComposited() || m_from.opacity == m_to.opacity);
    m_motion.setDuration(isSeen ? milliseconds : 0);
    m_motion.start();
}

void FloatingThumbnailPanel::assume(const Pose &pose)
{
    m_now = pose;
    setPanelFrame({pose.position.toPoint(), m_size});
    setWindowOpacity(pose.opacity);
}

void FloatingThumbnailPanel::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        m_pressedAt = event->pos();
}

void FloatingThumbnailPanel::mouseMoveEvent(QMouseEvent *event)
{
    if (!m_pressedAt || (event->pos() - *m_pressedAt).manhattanLength() < QApplication::startDragDistance())
        return;
    m_pressedAt.reset();
    Q_EMIT dragStarted();
}

void FloatingThumbnailPanel::mouseReleaseEvent(QMouseEvent *)
{
    m_pressedAt.reset();
}

void FloatingThumbnailPanel::leaveEvent(QEvent *event)
{
    GlassFloatingPanel::leaveEvent(event);
    Q_EMIT pointerLeft();
}

}
