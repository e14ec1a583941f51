#include "Glass/BrightnessSlider.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassControlPainter.h"
#include "Glass/GlassShape.h"

#include <QLinearGradient>
#include <QPainter>
#include <QStyleOptionSlider>

#include <cmath>

namespace duzedi {

namespace {

constexpr int steps = 1000;
constexpr double grooveWidth = 10;

}

BrightnessSlider::BrightnessSlider(QWidget *parent)
    : QSlider(Qt::Vertical, parent)
{
    setRange(0, steps);
    setPageStep(steps / 10);
    setSingleStep(steps / 100);
}

void BrightnessSlider::setBrightness(double brightness)
{
    setValue(static_cast<int>(std::lround(brightness * steps)));
}

double BrightnessSlider::brightness() const
{
    return double(value()) / steps;
}

void BrightnessSlider::setFullColor(const QColor &color)
{
    m_fullColor = color;
    update();
}

void BrightnessSlider::paintEvent(QPaintEvent *)
{
    QStyleOptionSlider option;
    initStyleOption(&option);
    const QRectF handle = style()->subControlRect(QStyle::CC_Slider, &option, QStyle::SC_SliderHandle, this);
    const QRectF groove(QRectF(rect()).center().x() - grooveWidth / 2, 3, grooveWidth, height() - 6);

    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    QLinearGradient gradient(groove.topLeft(), groove.bottomLeft());
    gradient.setColorAt(0, m_fullColor);
    gradient.setColorAt(1, Qt::black);
    painter.fillPath(glassRoundedRect(groove, grooveWidth / 2), gradient);
    painter.setPen(QPen(QColor(128, 128, 128, 90), 1));
    painter.drawPath(glassRoundedRect(groove.adjusted(0.5, 0.5, -0.5, -0.5), grooveWidth / 2));

    GlassControlPainter::State state;
    state.pressed = isSliderDown();
    state.focused = hasFocus() && (option.state & QStyle::State_KeyboardFocusChange);
    GlassControlPainter(painter, glassTheme(*this)).sliderHandle(handle.adjusted(1, 1, -1, -1), state);
}

}
