#include "Editor/Model/Handles.h"

namespace duzedi {

namespace {

constexpr double handleSide = 8;

}

Rect handleRectAt(Point center, double pixelScale)
{
    return Rect::centeredAt(center, {handleSide, handleSide}).snappedToPixels(pixelScale);
}

std::array<CornerHandle, 8> handleRects(const Rect &rect, double pixelScale)
{
    const auto handle = [pixelScale](ResizeCorner corner, double x, double y) {
        return CornerHandle{corner, handleRectAt({x, y}, pixelScale)};
    };
    return {handle(ResizeCorner::topLeft, rect.minX(), rect.minY()),
            handle(ResizeCorner::top, rect.midX(), rect.minY()),
            handle(ResizeCorner::topRight, rect.maxX(), rect.minY()),
            handle(ResizeCorner::right, rect.maxX(), rect.midY()),
            handle(ResizeCorner::bottomRight, rect.maxX(), rect.maxY()),
            handle(ResizeCorner::bottom, rect.midX(), rect.maxY()),
            handle(ResizeCorner::bottomLeft, rect.minX(), rect.maxY()),
            handle(ResizeCorner::left, rect.minX(), rect.midY())};
}

std::array<CornerHandle, 4> cornerHandleRects(const Rect &rect, double pixelScale)
{
    const auto all = handleRects(rect, pixelScale);
    return {all[0], all[2], all[4], all[6]};
}

}
