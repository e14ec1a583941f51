#pragma once

#include <QStyle>

class QPainter;
class QStyleOptionProgressBar;
class QStyleOptionSlider;

namespace duzedi {

/// The look of what shows a place along a line: sliders, scroll bars and progress bars.
namespace GlassSliderPainter {

inline constexpr int sliderHandleSide = 16;
inline constexpr int scrollBarWidth = 11;
inline constexpr int shortestScrollHandle = 28;

[[nodiscard]] QRect sliderPart(const QStyleOptionSlider &slider, QStyle::SubControl part);
[[nodiscard]] QRect scrollBarPart(const QStyleOptionSlider &bar, QStyle::SubControl part);

void slider(QPainter &painter, const QStyleOptionSlider &slider);
void scrollBar(QPainter &painter, const QStyleOptionSlider &bar);
/// `widget` is painted again and again while nobody knows how much is left.
void progress(QPainter &painter, const QStyleOptionProgressBar &bar, const QWidget *widget);

}

}
