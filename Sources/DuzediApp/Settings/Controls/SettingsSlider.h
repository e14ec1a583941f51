#pragma once

#include <QSlider>

namespace duzedi {

/// Chooses a whole number. Scrolling the window over it changes nothing.
class SettingsSlider : public QSlider {
    Q_OBJECT

public:
    SettingsSlider(int minimum, int maximum);

    /// A value outside the range is shown at its end.
    void showValue(double value);

Q_SIGNALS:
    void chosen(int value);

protected:
    void wheelEvent(QWheelEvent *event) override;
};

}
