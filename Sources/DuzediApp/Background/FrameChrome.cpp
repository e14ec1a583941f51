#include "Background/FrameChrome.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassShape.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>

namespace duzedi {

namespace {

using Style = BackgroundFrameStyle;
enum class Device { none, browser, phone, laptop };

Device device(Style style)
{
    switch (style) {
    case Style::none:
        break;
    case Style::browserLight:
    case Style::browserDark:
        return Device::browser;
    case Style::iphoneLight:
    case Style::iphoneDark:
        return Device::phone;
    case Style::macbookLight:
    case Style::macbookDark:
        return Device::laptop;
    }
    return Device::none;
}

QColor gray(double white)
{
    const auto value = static_cast<float>(white);
    return QColor::fromRgbF(value, value, value);
}

double shorterSide(const QRectF &rect)
{
    return std::min(rect.width(), rect.height());
}

void fillRounded(QPainter &painter, const QRectF &rect, double radius, const QColor &color)
{
    painter.fillPath(glassRoundedRect(rect, radius), color);
}

/// With its border inside.
void fillBody(QPainter &painter, const QRectF &rect, double radius, const QColor &color, const QPen &border)
{
    fillRounded(painter, rect, radius, color);
    const double inset = border.widthF() / 2;
    painter.strokePath(glassRoundedRect(rect.adjusted(inset, inset, -inset, -inset), radius - inset), border);
}

void paintBrowser(QPainter &painter, const FrameChrome &chrome)
{
    const bool dark = chrome.isDark();
    const QRectF &frame = chrome.frame;
    const double contentTop = chrome.content.top();
    fillBody(painter, frame, chrome.bodyCornerRadius(), dark ? QColor::fromRgbF(0.11F, 0.12F, 0.16F) : gray(0.97),
             QPen(dark ? clearWhite(0.1) : gray(0.82), 1));

    const double button = std::clamp(frame.height() * 0.12, 6.0, 12.0);
    const double gap = button * 2 / 3;
    const double middle = (frame.top() + contentTop) / 2;
    QRectF place(frame.left() + std::max(button * 1.4, chrome.bodyCornerRadius() * 0.6), middle - button / 2, button,
                 button);
    painter.setPen(Qt::NoPen);
    for (const QColor &color : {QColor(255, 95, 87), QColor(254, 188, 46), QColor(40, 200, 64)}) {
        painter.setBrush(color);
        painter.drawEllipse(place);
        place.translate(button + gap, 0);
    }

    const double height = std::max((contentTop - frame.top()) * 0.46, button + 2);
    const QColor tint = dark ? clearWhite(0.09) : clearBlack(0.06);
    const QRectF field(std::max(frame.left() + frame.width() * 0.16, place.left() + button), middle - height / 2,
                       std::min(frame.width() * 0.34, 420.0), height);
    fillRounded(painter, field, height / 2, tint);
    const double second = std::min(frame.width() * 0.14, 110.0);
    fillRounded(painter, {field.right() + 10, field.top(), second, height}, height / 2, withOpacity(tint, 0.6));
}

void paintPhone(QPainter &painter, const FrameChrome &chrome)
{
    const bool dark = chrome.isDark();
    const QRectF &frame = chrome.frame;
    const double rim = std::clamp(shorterSide(frame) * 0.006, 1.5, 6.0);
    const QColor metal = gray(dark ? 0.3 : 0.78);

    const double button = shorterSide(frame) * 0.16;
    fillRounded(painter, {frame.right() - rim, frame.top() + frame.height() * 0.24, 2 * rim, button}, rim, metal);
    fillBody(painter, frame, chrome.bodyCornerRadius(), gray(dark ? 0.07 : 0.985), QPen(metal, rim));

    const double bezel = chrome.content.top() - frame.top();
    const QSizeF speaker(std::min(chrome.content.width() * 0.16, 160.0), std::max(bezel * 0.11, 3.0));
    QRectF place(QPointF(), speaker);
    place.moveCenter({frame.center().x(), frame.top() + bezel / 2});
    fillRounded(painter, place, speaker.height() / 2, gray(dark ? 0.2 : 0.8));
}

void paintLaptop(QPainter &painter, const FrameChrome &chrome)
{
    const bool dark = chrome.isDark();
    const QRectF &frame = chrome.frame;
    const QRectF lid = chrome.body();

    const double height = frame.bottom() - lid.bottom();
    const QRectF base(frame.left(), lid.bottom(), frame.width(), height);
    QLinearGradient metal(base.topLeft(), base.bottomLeft());
    metal.setColorAt(0, gray(dark ? 0.36 : 0.93));
    metal.setColorAt(0.3, gray(dark ? 0.28 : 0.86));
    metal.setColorAt(1, gray(dark ? 0.16 : 0.68));
    painter.save();
    painter.setClipRect(base, Qt::IntersectClip);
    painter.fillPath(glassRoundedRect(base.adjusted(0, -height, 0, 0), height * 0.6), metal);
    const double notch = base.width() * 0.14;
    const double depth = height * 0.22;
    fillRounded(painter, {base.center().x() - notch / 2, base.top() - depth, notch, 2 * depth}, depth,
                gray(dark ? 0.2 : 0.76));
    painter.restore();

    const QRectF closed = lid.adjusted(0, 0, 0, chrome.bodyCornerRadius() * 2); // its lower corners are square
    painter.save();
    painter.setClipRect(lid, Qt::IntersectClip);
    fillBody(painter, closed, chrome.bodyCornerRadius(), gray(dark ? 0.07 : 0.95), QPen(gray(dark ? 0.3 : 0.76), 1.5));
    painter.restore();
    const double camera = std::max((chrome.content.top() - lid.top()) * 0.1, 1.5);
    painter.setPen(Qt::NoPen);
    painter.setBrush(gray(dark ? 0.22 : 0.72));
    painter.drawEllipse(QPointF(lid.center().x(), (lid.top() + chrome.content.top()) / 2), camera, camera);
}

}

bool FrameChrome::isDark() const
{
    return style == Style::browserDark || style == Style::iphoneDark || style == Style::macbookDark;
}

QRectF FrameChrome::body() const
{
    if (device(style) != Device::laptop)
        return frame;
    // The keyboard below is as wide as the frame, the screen a little less.
    const double bezel = (content.left() - frame.left()) * 0.5;
    return {QPointF(content.left() - bezel, frame.top()), QPointF(content.right() + bezel, content.bottom() + bezel)};
}

double FrameChrome::bodyCornerRadius() const
{
    switch (device(style)) {
    case Device::none:
        break;
    case Device::browser:
        return std::max(cornerRadius + 6, 14.0);
    case Device::phone:
        return std::clamp(cornerRadius + 16, shorterSide(frame) * 0.1, shorterSide(frame) * 0.16);
    case Device::laptop:
        return std::max(cornerRadius + 8, 16.0);
    }
    return std::max(cornerRadius, 0.0);
}

/// Runs beside the corners of the body.
double FrameChrome::contentCornerRadius() const
{
    constexpr double least = 6;
    const double edge = content.left() - body().left();
    return device(style) == Device::none ? bodyCornerRadius() : std::max(bodyCornerRadius() - edge, least);
}

void FrameChrome::paint(QPainter &painter) const
{
    painter.save();
    switch (device(style)) {
    case Device::none:
        break;
    case Device::browser:
        paintBrowser(painter, *this);
        break;
    case Device::phone:
        paintPhone(painter, *this);
        break;
    case Device::laptop:
        paintLaptop(painter, *this);
        break;
    }
    painter.restore();
}

}
