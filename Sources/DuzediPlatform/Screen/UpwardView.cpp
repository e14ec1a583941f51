#include "Screen/UpwardView.h"

#include <QCursor>
#include <QSinglePointEvent>

namespace duzedi {

Point UpwardView::viewPoint(const QSinglePointEvent *event) const
{
    // The position in the widget is rounded to whole points, which are several pixels on a scaled screen. The one in
    // the window is missing from the first event after the pointer came from a child.
    const QPointF inWindow = event->scenePosition();
    return space().up(inWindow == QPointF(-1, -1) ? event->position() : inWindow - mapTo(window(), QPointF(0, 0)));
}

Point UpwardView::pointerInView() const
{
    return space().up(mapFromGlobal(QPointF(QCursor::pos())));
}

void UpwardView::setChildFrame(QWidget *child, const Rect &frame) const
{
    child->setGeometry(space().down(frame).toRect());
}

Rect UpwardView::childFrame(const QWidget *child) const
{
    return space().up(QRectF(child->geometry()));
}

}
