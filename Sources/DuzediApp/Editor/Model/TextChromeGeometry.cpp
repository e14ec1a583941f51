#include "Editor/Model/TextChromeGeometry.h"

#include "Editor/Model/Rotation.h"

#include <algorithm>

namespace duzedi {

TextChromeGeometry makeTextChromeGeometry(const Rect &contentRect, double rotation)
{
    constexpr Size handle{12, 12};
    constexpr double rotateHandleDistance = 14;
    constexpr double leastWidth = 28; // so that no handle lies on another
    Rect content = contentRect;
    content.width = std::max(content.width, leastWidth);
    const Rect border = content.insetBy(-8, -6);
    return {.contentRect = content,
            .borderRect = border,
            .deleteRect = Rect::centeredAt({border.maxX(), border.maxY()}, handle),
            .resizeHandleRect = Rect::centeredAt({border.maxX(), border.midY()}, handle),
            .rotateHandleRect = Rect::centeredAt({border.midX(), border.maxY() + rotateHandleDistance}, handle),
            .rotationCenter = contentRect.center(),
            .rotation = rotation};
}

std::optional<TextChromeHit> hitTarget(const TextChromeGeometry &chrome, Point point)
{
    constexpr double slack = 4;
    const Point upright = rotated(point, chrome.rotationCenter, -chrome.rotation);
    const auto isOnHandle = [&](const Rect &rect) { return rect.insetBy(-slack, -slack).contains(upright); };
    if (isOnHandle(chrome.deleteRect))
        return TextChromeHit::deleteButton;
    if (isOnHandle(chrome.resizeHandleRect))
        return TextChromeHit::resizeHandle;
    if (isOnHandle(chrome.rotateHandleRect))
        return TextChromeHit::rotateHandle;
    if (chrome.contentRect.contains(upright))
        return TextChromeHit::content;
    if (chrome.borderRect.contains(upright))
        return TextChromeHit::border;
    return std::nullopt;
}

}
