#include "Glass/GlassSliderPainter.h"

#include "Glass/GlassControlPainter.h"

#include <QDateTime>
#include <QStyleOption>
#include <QTimer>
#include <QWidget>

#include <algorithm>
#include <cmath>

namespace duzedi::GlassSliderPainter {

namespace {

using ControlState = GlassControlPainter::State;

constexpr double grooveThickness = 4;

}

QRect sliderPart(const QStyleOptionSlider &slider, QStyle::SubControl part)
{
    const bool horizontal = slider.orientation == Qt::Horizontal;
    const QRect &all = slider.rect;
    if (part != QStyle::SC_SliderHandle)
        return all;
    const int room = (horizontal ? all.width() : all.height()) - sliderHandleSide;
    const int offset =
        QStyle::sliderPositionFromValue(slider.minimum, slider.maximum, slider.sliderPosition, room, slider.upsideDown);
    const int across = ((horizontal ? all.height() : all.width()) - sliderHandleSide) / 2;
    return {all.topLeft() + (horizontal ? QPoint(offset, across) : QPoint(across, offset)),
            QSize(sliderHandleSide, sliderHandleSide)};
}

QRect scrollBarPart(const QStyleOptionSlider &bar, QStyle::SubControl part)
{
    const bool horizontal = bar.orientation == Qt::Horizontal;
    const QRect &all = bar.rect;
    const int length = horizontal ? all.width() : all.height();
    const qint64 range = qint64(bar.maximum) - bar.minimum;
    int handle = length;
    if (range > 0) {
        handle = static_cast<int>(qint64(bar.pageStep) * length / (range + bar.pageStep));
        handle = std::clamp(handle, std::min(shortestScrollHandle, length), length);
    }
    const int start =
        QStyle::sliderPositionFromValue(bar.minimum, bar.maximum, bar.sliderPosition, length - handle, bar.upsideDown);
    const auto along = [&](int from, int to) {
        return horizontal ? QRect(all.x() + from, all.y(), to - from, all.height())
                          : QRect(all.x(), all.y() + from, all.width(), to - from);
    };
    switch (part) {
    case QStyle::SC_ScrollBarSlider:
        return along(start, start + handle);
    case QStyle::SC_ScrollBarSubPage:
        return along(0, start);
    case QStyle::SC_ScrollBarAddPage:
        return along(start + handle, length);
    case QStyle::SC_ScrollBarGroove:
        return all;
    default:
        return {}; // no arrows
    }
}

void slider(QPainter &painter, const QStyleOptionSlider &slider)
{
    const QRect handle = sliderPart(slider, QStyle::SC_SliderHandle);
    const QRectF all = slider.rect;
    const QPointF knob = QRectF(handle).center();
    QRectF groove;
    QRectF filled;
    if (slider.orientation == Qt::Horizontal) {
        groove = QRectF(all.x() + 2, all.center().y() - grooveThickness / 2, all.width() - 4, grooveThickness);
        filled = groove;
        slider.upsideDown ? filled.setLeft(knob.x()) : filled.setRight(knob.x());
    } else {
        groove = QRectF(all.center().x() - grooveThickness / 2, all.y() + 2, grooveThickness, all.height() - 4);
        filled = groove;
        slider.upsideDown ? filled.setTop(knob.y()) : filled.setBottom(knob.y());
    }
    GlassControlPainter(painter, slider)
        .slider(groove, filled, QRectF(handle).adjusted(1, 1, -1, -1), ControlState::of(slider));
}

void scrollBar(QPainter &painter, const QStyleOptionSlider &bar)
{
    auto state = ControlState::of(bar);
    state.pressed = state.pressed && (bar.activeSubControls & QStyle::SC_ScrollBarSlider);
    if (bar.maximum <= bar.minimum)
        return;
    const QRect handle = scrollBarPart(bar, QStyle::SC_ScrollBarSlider);
    const double side = state.hovered || state.pressed ? 2 : 2.5;
    const QRectF shape = bar.orientation == Qt::Vertical ? QRectF(handle).adjusted(side, 2, -side, -2)
                                                         : QRectF(handle).adjusted(2, side, -2, -side);
    GlassControlPainter(painter, bar).scrollHandle(shape, state);
}

void progress(QPainter &painter, const QStyleOptionProgressBar &bar, const QWidget *widget)
{
    constexpr double thickness = 6;
    const QRectF groove(bar.rect.x(), QRectF(bar.rect).center().y() - thickness / 2, bar.rect.width(), thickness);
    QRectF filled = groove;
    if (bar.maximum > bar.minimum) {
        const double fraction = double(bar.progress - bar.minimum) / (double(bar.maximum) - bar.minimum);
        filled.setWidth(groove.width() * std::clamp(fraction, 0.0, 1.0));
    } else {
        // Nobody knows how much is left: a part of the bar runs to and fro for as long as it is seen.
        constexpr double period = 1600;
        const double phase = std::fmod(double(QDateTime::currentMSecsSinceEpoch()), period) / period;
        filled.setWidth(groove.width() * 0.28);
        filled.moveLeft(groove.left() + (groove.width() - filled.width()) * (0.5 - 0.5 * std::cos(phase * 2 * M_PI)));
        if (auto *seen = const_cast<QWidget *>(widget))
            QTimer::singleShot(16, seen, qOverload<>(&QWidget::update));
    }
    GlassControlPainter(painter, bar).progress(groove, filled);
}

}
