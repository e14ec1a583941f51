#include "Editor/Toolbars/ScreenshotToolbarDragRegionView.h"

#include "Screen/ScreenSpace.h"

#include <QMouseEvent>

namespace duzedi {

ScreenshotToolbarDragRegionView::ScreenshotToolbarDragRegionView(QWidget *parent)
    : QWidget(parent)
{
    setCursor(Qt::OpenHandCursor);
}

void ScreenshotToolbarDragRegionView::mousePressEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    setCursor(Qt::ClosedHandCursor);
    if (onDragBegan)
        onDragBegan(globalPointer());
}

void ScreenshotToolbarDragRegionView::mouseMoveEvent(QMouseEvent *event)
{
    if ((event->buttons() & Qt::LeftButton) && onDragChanged)
        onDragChanged(globalPointer());
}

void ScreenshotToolbarDragRegionView::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    setCursor(Qt::OpenHandCursor);
    if (onDragEnded)
        onDragEnded();
}

}
