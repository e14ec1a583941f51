#include "Glass/ToolbarColorSwatch.h"

#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SoftShadow.h"

#include <QLinearGradient>
#include <QPainter>

#include <algorithm>
#include <array>

namespace duzedi {

namespace {

bool isVeryLight(const QColor &color)
{
    const RGBAComponents rgba = safeRGBAComponents(color);
    return std::min({rgba.red, rgba.green, rgba.blue}) > 0.86;
}

QColor mixed(const QColor &color, double target, double share)
{
    const RGBAComponents rgba = safeRGBAComponents(color);
    const auto mix = [&](double component) {
        return static_cast<float>(std::clamp(component + (target - component) * share, 0.0, 1.0));
    };
    return QColor::fromRgbF(mix(rgba.red), mix(rgba.green), mix(rgba.blue), static_cast<float>(rgba.alpha));
}

}

QColor toolbarSwatchGradientTopColor(const QColor &color)
{
    return mixed(color, 1, isVeryLight(color) ? 0.02 : 0.12);
}

QColor toolbarSwatchGradientBottomColor(const QColor &color)
{
    return mixed(color, 0, isVeryLight(color) ? 0.06 : 0.04);
}

void ToolbarColorSwatch::paintOutlined(QPainter &painter, QPointF center) const
{
    const double width = isSelected ? 2 : isVeryLight(color) ? 0.7 : 0;
    const double radius = (diameter - width) / 2;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(width > 0 ? QPen(isSelected ? RuzidizoPalette::selectionBlue : clearBlack(0.34), width) : Qt::NoPen);
    painter.setBrush(color);
    painter.drawEllipse(center, radius, radius);
    painter.restore();
}

void ToolbarColorSwatch::paint(QPainter &painter, QPointF center) const
{
    if (isOutlined) {
        paintOutlined(painter, center);
        return;
    }
    const double radius = diameter / 2;
    const QRectF body(center - QPointF(radius, radius), QSizeF(diameter, diameter));
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);

    SoftShadow{clearBlack(isSelected ? 0.1 : 0.06), isSelected ? 3.0 : 2.0, 1}.paintAround(painter, body, radius);
    painter.setPen(Qt::NoPen);
    painter.setBrush(clearBlack(isSelected ? 0.035 : 0.02));
    painter.drawEllipse(center, radius + 2, radius + 2);

    QLinearGradient gradient(body.topLeft(), body.bottomLeft());
    gradient.setColorAt(0, toolbarSwatchGradientTopColor(color));
    gradient.setColorAt(0.5, color);
    gradient.setColorAt(1, toolbarSwatchGradientBottomColor(color));
    painter.setBrush(gradient);
    painter.drawEllipse(body);

    painter.setBrush(Qt::NoBrush);
    // The white rim lies inside the dark one, which would hide it.
    const double rim = isSelected ? 1.2 : 0.9;
    painter.setPen(QPen(clearWhite(isSelected ? 0.72 : 0.38), isSelected ? 1.5 : 0.7));
    painter.drawEllipse(body.adjusted(rim, rim, -rim, -rim));
    painter.setPen(QPen(clearBlack(isVeryLight(color) ? 0.34 : 0.25), 0.7));
    painter.drawEllipse(body);
    if (isSelected) {
        painter.setPen(QPen(isVeryLight(color) ? clearBlack(0.4) : color, 1.5));
        painter.drawEllipse(center, radius + 2.25, radius + 2.25);
    }
    painter.restore();
}

void paintToolbarCurrentStyleIcon(QPainter &painter, const QRectF &rect, const QColor &color)
{
    ToolbarColorSwatch{color, false, 18}.paint(painter, rect.center());
}

void paintMulticolorPickerIcon(QPainter &painter, const QRectF &rect)
{
    static const std::array colors{QColor(255, 59, 48), QColor(255, 204, 0),  QColor(52, 199, 89),
                                   QColor(0, 122, 255), QColor(175, 82, 222), QColor(255, 149, 0)};
    constexpr int fullCircle = 360 * 16;
    const double side = std::min(rect.width(), rect.height()) - 10;
    const QRectF wheel(rect.center() - QPointF(side, side) / 2, QSizeF(side, side));
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    const int sector = fullCircle / static_cast<int>(colors.size());
    for (size_t i = 0; i < colors.size(); ++i) {
        painter.setBrush(colors[i]);
        painter.drawPie(wheel, -static_cast<int>(i) * sector, -sector);
    }
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(clearWhite(0.82), 1));
    painter.drawEllipse(wheel.adjusted(0.8, 0.8, -0.8, -0.8));
    painter.restore();
}

}
