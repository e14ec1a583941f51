#include "Recording/VideoClicks.h"

#include "Geometry/UpwardSpace.h"
#include "Recording/GIFMouseMarks.h"

namespace duzedi {

std::vector<MoviePaint> paintsOfClicks(const std::vector<ClickRipple> &clicks, const Rect &region, QSize size, Date now)
{
    constexpr double reach = 36; // points, of the largest ring
    const double x = size.width() / region.width;
    const double y = size.height() / region.height;
    const UpwardSpace movie{static_cast<double>(size.height())};
    std::vector<MoviePaint> paints;
    for (const ClickRipple &click : clicks) {
        if (!region.contains(click.globalPoint))
            continue;
        const Point place = click.globalPoint - region.origin();
        const QRect around =
            movie.down(Rect::centeredAt({place.x * x, place.y * y}, {2 * reach * x, 2 * reach * y})).toAlignedRect();
        // Movies keep one colour for four pixels.
        const QPoint corner(around.left() & ~1, around.top() & ~1);
        const QRect pixels = QRect(corner, around.bottomRight()) & QRect({0, 0}, size);
        const Rect up = movie.up(QRectF(pixels));
        const Rect part{region.x + up.x / x, region.y + up.y / y, up.width / x, up.height / y};
        const GIFMouseMarks marks(part, pixels.size(), {.showsCursor = false, .showsClickEffects = true});
        paints.push_back({pixels, [=](QImage &picture) { marks.paint(picture, {{}, {click}}, now); }});
    }
    return paints;
}

}
