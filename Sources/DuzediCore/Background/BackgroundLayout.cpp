#include "Background/BackgroundLayout.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

/// A canvas without regard to the composition's offset.
struct Plan {
    BackgroundLayout::FrameInsets insets;
    Size framed; // the screenshot in its frame
    Size canvas;
    Point alignedOrigin; // of the framed screenshot

    [[nodiscard]] Point clamped(Point origin) const
    {
        return {std::clamp(origin.x, 0.0, std::max(canvas.width - framed.width, 0.0)),
                std::clamp(origin.y, 0.0, std::max(canvas.height - framed.height, 0.0))};
    }
};

double part(double factor, double side, double least, double most)
{
    return std::clamp(factor * side, least, most);
}

/// Width by height; none for a canvas that only follows its contents.
std::optional<double> aspectRatio(const CanvasAspectPreset &preset)
{
    switch (preset.shape) {
    case CanvasAspectPreset::Shape::automatic:
        break;
    case CanvasAspectPreset::Shape::square:
        return 1;
    case CanvasAspectPreset::Shape::portrait:
        return 0.8;
    case CanvasAspectPreset::Shape::landscape:
        return 16.0 / 9;
    case CanvasAspectPreset::Shape::story:
        return 0.5625;
    case CanvasAspectPreset::Shape::custom:
        if (preset.width > 0 && preset.height > 0)
            return preset.width / preset.height;
        break;
    }
    return std::nullopt;
}

Size resolvedCanvasSize(Size least, const CanvasAspectPreset &preset)
{
    Size canvas = least;
    if (const auto ratio = aspectRatio(preset)) {
        if (least.width / std::max(least.height, 1.0) > *ratio)
            canvas.height = std::max(least.height, least.width / *ratio);
        else
            canvas.width = std::max(least.width, least.height * *ratio);
    }
    return {std::ceil(canvas.width), std::ceil(canvas.height)};
}

Point alignedOrigin(CanvasAlignment alignment, Size content, Size canvas)
{
    const int place = static_cast<int>(alignment); // row by row from the top left
    return {std::max(canvas.width - content.width, 0.0) * (place % 3) / 2,
            std::max(canvas.height - content.height, 0.0) * (2 - place / 3) / 2};
}

Plan plan(Size content, const BackgroundComposition &composition)
{
    Plan plan;
    plan.insets = BackgroundLayout::frameInsets(composition.frameStyle, content);
    plan.framed = {content.width + plan.insets.left + plan.insets.right,
                   content.height + plan.insets.top + plan.insets.bottom};
    const double padding = 2 * std::max(composition.padding, 0.0);
    plan.canvas =
        resolvedCanvasSize({plan.framed.width + padding, plan.framed.height + padding}, composition.aspectPreset);
    plan.alignedOrigin = alignedOrigin(composition.alignment, plan.framed, plan.canvas);
    return plan;
}

}

BackgroundLayout::FrameInsets BackgroundLayout::frameInsets(BackgroundFrameStyle style, Size contentSize)
{
    const double smaller = std::max(std::min(contentSize.width, contentSize.height), 1.0);
    const double larger = std::max(contentSize.width, contentSize.height);
    switch (style) {
    case BackgroundFrameStyle::none:
        break;
    case BackgroundFrameStyle::browserLight:
    case BackgroundFrameStyle::browserDark: {
        const double side = part(0.018, smaller, 12, 22);
        return {part(0.07, smaller, 42, 60), side, part(0.022, smaller, 12, 22), side};
    }
    case BackgroundFrameStyle::iphoneLight:
    case BackgroundFrameStyle::iphoneDark: {
        const double side = part(0.09, smaller, 26, 52);
        return {part(0.055, larger, 36, 64), side, part(0.058, larger, 36, 68), side};
    }
    case BackgroundFrameStyle::macbookLight:
    case BackgroundFrameStyle::macbookDark: {
        const double side = part(0.04, smaller, 22, 42);
        return {part(0.03, smaller, 20, 30), side, part(0.085, smaller, 46, 82), side};
    }
    }
    return {};
}

BackgroundLayout BackgroundLayout::make(Size contentSize, const BackgroundComposition &composition)
{
    const Plan plan = duzedi::plan(contentSize, composition);
    const Point origin =
        plan.clamped(plan.alignedOrigin + Point{composition.contentOffset.width, composition.contentOffset.height});
    const Point content{std::floor(origin.x + plan.insets.left), std::floor(origin.y + plan.insets.bottom)};
    return {.canvasSize = plan.canvas,
            .contentRect = Rect::at(content, contentSize),
            .frameRect = composition.frameStyle == BackgroundFrameStyle::none
                ? Rect::at(content, contentSize)
                : Rect::at(origin, plan.framed).integral()};
}

Size BackgroundLayout::contentOffset(Point contentOrigin, Size contentSize, const BackgroundComposition &composition)
{
    const Plan plan = duzedi::plan(contentSize, composition);
    const Point moved = plan.clamped(contentOrigin - Point{plan.insets.left, plan.insets.bottom}) - plan.alignedOrigin;
    return {moved.x, moved.y};
}

double BackgroundLayout::scaleOf(const Rect &shownContent) const
{
    return std::min(shownContent.width / std::max(contentRect.width, 1.0),
                    shownContent.height / std::max(contentRect.height, 1.0));
}

Rect BackgroundLayout::canvasAround(const Rect &shownContent) const
{
    const double scale = scaleOf(shownContent);
    return {shownContent.x - scale * contentRect.x, shownContent.y - scale * contentRect.y, scale * canvasSize.width,
            scale * canvasSize.height};
}

}
