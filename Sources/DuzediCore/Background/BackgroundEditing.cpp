#include "Background/BackgroundEditing.h"

#include "Background/BackgroundLayout.h"

namespace duzedi {

BackgroundComposition keepingPlace(BackgroundComposition next, const BackgroundComposition &before, Size contentSize)
{
    if (before.contentOffset != Size()) {
        const Point place = BackgroundLayout::make(contentSize, before).contentRect.origin();
        next.contentOffset = BackgroundLayout::contentOffset(place, contentSize, next);
    }
    return next;
}

BackgroundComposition aligned(const BackgroundComposition &composition, CanvasAlignment alignment, Size contentSize)
{
    BackgroundComposition next = composition;
    next.alignment = alignment;
    return keepingPlace(next, composition, contentSize);
}

}
