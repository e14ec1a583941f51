#include "Settings/Controls/SettingsSlider.h"

#include <QSignalBlocker>
#include <QWheelEvent>

#include <algorithm>
#include <cmath>

namespace duzedi {

SettingsSlider::SettingsSlider(int minimum, int maximum)
    : QSlider(Qt::Horizontal)
{
    setRange(minimum, maximum);
    setPageStep(5);
    connect(this, &QSlider::valueChanged, this, &SettingsSlider::chosen);
}

void SettingsSlider::showValue(double value)
{
    const QSignalBlocker onlyShown(this);
    setValue(static_cast<int>(std::round(std::clamp<double>(value, minimum(), maximum()))));
}

void SettingsSlider::wheelEvent(QWheelEvent *event)
{
    event->ignore();
}

}
