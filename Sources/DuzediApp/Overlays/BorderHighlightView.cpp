#include "Overlays/BorderHighlightView.h"

#include "Appearance/WindowSurfaceHints.h"
#include "Glass/RuzidizoPalette.h"
#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenSpace.h"

#include <QPainter>
#include <QWindow>

namespace duzedi {

BorderHighlightView::BorderHighlightView()
    : QWidget(nullptr,
              Qt::Tool | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::BypassWindowManagerHint
                  | Qt::WindowDoesNotAcceptFocus | Qt::WindowTransparentForInput | Qt::NoDropShadowWindowHint)
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_X11NetWmWindowTypeNotification);
    setAttribute(Qt::WA_QuitOnClose, false);
    setAttribute(Qt::WA_OpaquePaintEvent);
    ScreenGrabber::neverCapture(this);
    winId();
    setOwnShadowMargins(*windowHandle(), {});
    avoidAnimations(*windowHandle());
}

void BorderHighlightView::surround(const Rect &selection)
{
    // Rounded outwards: the line never touches the region.
    setGeometry(ScreenSpace::current().toQt(selection.insetBy(-selectionInset, -selectionInset)).toAlignedRect());
    const QRect inside = rect().adjusted(lineWidth, lineWidth, -lineWidth, -lineWidth);
    setMask(QRegion(rect()) - inside);
}

void BorderHighlightView::paintEvent(QPaintEvent *)
{
    QPainter(this).fillRect(rect(), RuzidizoPalette::selectionBlue);
}

}
