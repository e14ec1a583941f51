#include "Glass/CircularColorWheelView.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr double markerDiameter = 10;

/// The hue of a direction; `dy` grows upwards.
double hueOf(double dx, double dy)
{
    const double turns = std::atan2(dy, dx) / (2 * M_PI) + 1;
    return turns - std::floor(turns);
}

QImage makeWheelImage(int side, double brightness)
{
    QImage image(side, side, QImage::Format_RGB32);
    const double radius = side / 2.0;
    for (int y = 0; y < side; ++y) {
        auto *row = reinterpret_cast<QRgb *>(image.scanLine(y));
        const double dy = radius - (y + 0.5);
        for (int x = 0; x < side; ++x) {
            const double dx = x + 0.5 - radius;
            const double saturation = std::min(std::hypot(dx, dy) / radius, 1.0);
            row[x] = BackgroundColorPickerLogic::colorFromHSB({hueOf(dx, dy), saturation, brightness}).rgb();
        }
    }
    return image;
}

}

CircularColorWheelView::CircularColorWheelView(QWidget *parent)
    : QWidget(parent)
{
    setFixedSize(156, 156);
    setCursor(Qt::CrossCursor);
}

void CircularColorWheelView::setComponents(const HSBComponents &components)
{
    m_components = {std::clamp(components.hue, 0.0, 1.0), std::clamp(components.saturation, 0.0, 1.0),
                    std::clamp(components.brightness, 0.0, 1.0)};
    update();
}

void CircularColorWheelView::setBrightness(double brightness)
{
    m_components.brightness = std::clamp(brightness, 0.0, 1.0);
    update();
}

QRectF CircularColorWheelView::wheelRect() const
{
    return QRectF(rect()).adjusted(4, 4, -4, -4);
}

const QImage &CircularColorWheelView::wheelImage()
{
    const double scale = devicePixelRatioF();
    const int side = std::max(1, static_cast<int>(std::lround(wheelRect().width() * scale)));
    if (m_image.width() != side || m_imageBrightness != m_components.brightness) {
        m_image = makeWheelImage(side, m_components.brightness);
        m_imageBrightness = m_components.brightness;
    }
    m_image.setDevicePixelRatio(scale);
    return m_image;
}

void CircularColorWheelView::paintEvent(QPaintEvent *)
{
    const QRectF wheel = wheelRect();
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);

    // A brush, unlike a clipped picture, has a smooth rim.
    QBrush colors(wheelImage());
    colors.setTransform(QTransform::fromTranslate(wheel.x(), wheel.y()));
    painter.setBrush(colors);
    painter.setPen(Qt::NoPen);
    painter.drawEllipse(wheel.adjusted(0.5, 0.5, -0.5, -0.5)); // at its very edge a brush begins anew
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(QColor(0, 0, 0, 30), 1));
    painter.drawEllipse(wheel.adjusted(0.5, 0.5, -0.5, -0.5));

    const double angle = m_components.hue * 2 * M_PI;
    const double distance = wheel.width() / 2 * m_components.saturation;
    const QPointF marker = wheel.center() + QPointF(std::cos(angle), -std::sin(angle)) * distance;
    painter.setPen(QPen(QColor(0, 0, 0, 90), 4));
    painter.drawEllipse(marker, markerDiameter / 2, markerDiameter / 2);
    painter.setPen(QPen(Qt::white, 2));
    painter.drawEllipse(marker, markerDiameter / 2, markerDiameter / 2);
}

void CircularColorWheelView::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        updateSelection(event->position());
}

void CircularColorWheelView::mouseMoveEvent(QMouseEvent *event)
{
    if (event->buttons() & Qt::LeftButton)
        updateSelection(event->position());
}

void CircularColorWheelView::updateSelection(QPointF point)
{
    const QRectF wheel = wheelRect();
    const double radius = wheel.width() / 2;
    const double dx = point.x() - wheel.center().x();
    const double dy = wheel.center().y() - point.y();
    const double distance = std::hypot(dx, dy);
    m_components.hue = distance > 0 ? hueOf(dx, dy) : 0;
    m_components.saturation = std::min(distance / radius, 1.0);
    update();
    if (onColorChange)
        onColorChange(BackgroundColorPickerLogic::colorFromHSB(m_components));
}

}
