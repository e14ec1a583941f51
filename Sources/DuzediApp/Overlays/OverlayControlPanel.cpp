#include "Overlays/OverlayControlPanel.h"

#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenSpace.h"

namespace duzedi {

OverlayControlPanel::OverlayControlPanel(double cornerRadius)
    : GlassFloatingPanel(
        nullptr, Qt::Tool | Qt::WindowStaysOnTopHint | Qt::BypassWindowManagerHint | Qt::WindowDoesNotAcceptFocus)
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_X11NetWmWindowTypeNotification);
    setAttribute(Qt::WA_QuitOnClose, false);
    setSurface({.cornerRadius = cornerRadius, .shadowRadius = 5, .shadowYOffset = 2});
    ScreenGrabber::neverCapture(this);
}

void OverlayControlPanel::place(const Rect &frame)
{
    setPanelFrame(ScreenSpace::current().toQt(frame).toRect());
}

Rect OverlayControlPanel::frame() const
{
    return ScreenSpace::current().fromQt(QRectF(panelFrame()));
}

}
