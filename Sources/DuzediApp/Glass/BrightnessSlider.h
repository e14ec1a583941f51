#pragma once

#include <QColor>
#include <QSlider>

namespace duzedi {

/// An upright slider that shows what it chooses: a colour from black up to its full brightness.
class BrightnessSlider : public QSlider {
    Q_OBJECT

public:
    explicit BrightnessSlider(QWidget *parent = nullptr);

    /// From 0 to 1.
    void setBrightness(double brightness);
    [[nodiscard]] double brightness() const;
    void setFullColor(const QColor &color);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QColor m_fullColor = Qt::white;
};

}
