#include "Glass/GlassFloatingPanel.h"

#include "Appearance/WindowSurfaceHints.h"
#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassShape.h"

#include <QMoveEvent>
#include <QPainter>
#include <QWindow>

namespace duzedi {

namespace {

/// What the surface's own translucent fill lies on. It lets nothing through: without a blur, the edges of foreign
/// windows would look like dirt on the panel.
QColor backing(const RuzidizoGlassTheme &theme)
{
    QColor color = glassPillOpaqueFill(theme);
    color.setAlpha(255);
    return color;
}

/// Sets the panel off from a background of its own colour.
QColor outline(const RuzidizoGlassTheme &theme)
{
    return {0, 0, 0, theme.isDark() ? 110 : 36};
}

}

GlassFloatingPanel::GlassFloatingPanel(QWidget *parent, Qt::WindowFlags type)
    : QWidget(parent, type | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint)
{
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_AlwaysShowToolTips); // such windows are seldom the active one
    connect(&GlassAppearance::shared(), &GlassAppearance::compositingChanged, this,
            &GlassFloatingPanel::updateShadowMargins);
    updateShadowMargins();
}

void GlassFloatingPanel::setSurface(const GlassPanelSurface &surface)
{
    m_surface = surface;
    updateShadowMargins();
}

QRect GlassFloatingPanel::panelFrame() const
{
    return geometry().marginsRemoved(m_shadowMargins);
}

void GlassFloatingPanel::setPanelFrame(const QRect &frame)
{
    setGeometry(frame.marginsAdded(m_shadowMargins));
}

void GlassFloatingPanel::movePanel(QPoint topLeft)
{
    move(topLeft - QPoint(m_shadowMargins.left(), m_shadowMargins.top()));
}

QSize GlassFloatingPanel::panelSizeHint() const
{
    return sizeHint().shrunkBy(m_shadowMargins);
}

void GlassFloatingPanel::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    const bool composited = GlassAppearance::shared().isComposited();
    GlassBox box = m_surface.box(theme);
    // Laid on fully, the light theme's white surface would swallow the white tiles of buttons under the pointer.
    constexpr double surfaceShare = 0.35;
    box.fill = composedOver(m_surface.fill ? box.fill : withOpacity(box.fill, surfaceShare), backing(theme));

    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF panel = panelRect();
    if (composited) {
        box.paint(painter, panel);
        painter.setPen(QPen(outline(theme), 1));
        painter.drawPath(glassRoundedRect(panel.adjusted(-0.5, -0.5, 0.5, 0.5), box.cornerRadius + 0.5));
    } else {
        painter.fillRect(panel, box.fill);
        painter.setPen(QPen(composedOver(outline(theme), box.fill), 1));
        painter.drawRect(panel.adjusted(0.5, 0.5, -0.5, -0.5));
    }
}

/// Window managers move a new window about before it has its place, and Qt tells of every step.
void GlassFloatingPanel::moveEvent(QMoveEvent *event)
{
    QWidget::moveEvent(event);
    if (!event->spontaneous())
        m_place = panelFrame().topLeft();
}

void GlassFloatingPanel::resizeEvent(QResizeEvent *event)
{
    QWidget::resizeEvent(event);
    tellWindowManager();
}

void GlassFloatingPanel::showEvent(QShowEvent *event)
{
    QWidget::showEvent(event);
    tellWindowManager();
    if (windowHandle())
        windowHandle()->installEventFilter(this);
}

void GlassFloatingPanel::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() != QEvent::WindowStateChange)
        return;
    // The window manager gives the window its size for this.
    m_shadowMargins = shadowMargins();
    setContentsMargins(m_shadowMargins);
    tellWindowManager();
    update();
}

/// Some window managers lay a frame around the window when it comes to the screen. That frame takes the clicks on the
/// shadow, unless they are told again.
bool GlassFloatingPanel::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() == QEvent::Expose && watched == windowHandle() && windowHandle()->isExposed()) {
        watched->removeEventFilter(this);
        tellWindowManager();
    }
    return QWidget::eventFilter(watched, event);
}

QMargins GlassFloatingPanel::shadowMargins() const
{
    if (!GlassAppearance::shared().isComposited() || isMaximized() || isFullScreen())
        return {};
    return m_surface.box(glassTheme(*this)).shadow.margins() + 1; // and the outline
}

void GlassFloatingPanel::updateShadowMargins()
{
    const QRect frame(m_place, panelFrame().size());
    m_shadowMargins = shadowMargins();
    setContentsMargins(m_shadowMargins);
    // The panel stays where it is; one that was never shown or placed takes its size and place later.
    if (isVisible() || testAttribute(Qt::WA_Resized))
        setPanelFrame(frame);
    else if (testAttribute(Qt::WA_Moved))
        movePanel(frame.topLeft());
    update();
}

void GlassFloatingPanel::tellWindowManager() const
{
    if (const QWindow *window = windowHandle(); window && isWindow()) {
        setOwnShadowMargins(*window, m_shadowMargins);
        avoidAnimations(*window);
        setInputRegion(*window, panelRect());
    }
}

}
