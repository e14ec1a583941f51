#pragma once

#include "Glass/BackgroundColorPickerLogic.h"

#include <QImage>
#include <QWidget>

#include <functional>

namespace duzedi {

/// Hue around the centre, counter-clockwise from the right; saturation from the centre to the rim.
class CircularColorWheelView : public QWidget {
    Q_OBJECT

public:
    explicit CircularColorWheelView(QWidget *parent = nullptr);

    std::function<void(const QColor &)> onColorChange; // by the user

    void setComponents(const HSBComponents &components);
    void setBrightness(double brightness);
    [[nodiscard]] const HSBComponents &components() const { return m_components; }

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;

private:
    [[nodiscard]] QRectF wheelRect() const;
    void updateSelection(QPointF point);
    const QImage &wheelImage();

    HSBComponents m_components{0, 0, 1};
    QImage m_image; // for its size and brightness
    double m_imageBrightness = -1;
};

}
