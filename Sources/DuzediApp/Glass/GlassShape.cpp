#include "Glass/GlassShape.h"

#include <algorithm>

namespace duzedi {

namespace {

constexpr double smoothReach = 1.45; // of the radius; a plain arc has 1

}

double glassCornerReach(double radius)
{
    return radius * smoothReach;
}

QPainterPath glassRoundedRect(const QRectF &rect, double radius)
{
    QPainterPath path;
    const double half = std::min(rect.width(), rect.height()) / 2;
    const double r = std::min(radius, half);
    if (r <= 0) {
        path.addRect(rect);
        return path;
    }
    const double reach = std::min(glassCornerReach(r), half);
    // The curve passes the same point on the diagonal as an arc of this radius.
    constexpr double arcDepth = 0.29289321881345254;
    const double control = (8 * arcDepth * r - reach) / 3;

    const double left = rect.left();
    const double top = rect.top();
    const double right = left + rect.width();
    const double bottom = top + rect.height();
    path.moveTo(left + reach, top);
    path.lineTo(right - reach, top);
    path.cubicTo(right - control, top, right, top + control, right, top + reach);
    path.lineTo(right, bottom - reach);
    path.cubicTo(right, bottom - control, right - control, bottom, right - reach, bottom);
    path.lineTo(left + reach, bottom);
    path.cubicTo(left + control, bottom, left, bottom - control, left, bottom - reach);
    path.lineTo(left, top + reach);
    path.cubicTo(left, top + control, left + control, top, left + reach, top);
    path.closeSubpath();
    return path;
}

}
