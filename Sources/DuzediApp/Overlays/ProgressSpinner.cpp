#include "Overlays/ProgressSpinner.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"

#include <QPainter>

namespace duzedi {

namespace {

constexpr int spokes = 8;
constexpr int turnTime = 800; // milliseconds

}

ProgressSpinner::ProgressSpinner(int size, QWidget *parent)
    : QWidget(parent)
{
    setFixedSize(size, size);
}

void ProgressSpinner::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(QRectF(rect()).center());
    const double radius = width() / 2.0;
    const QColor color = glassTheme(*this).primaryText;
    for (int spoke = 0; spoke < spokes; ++spoke) {
        const int age = (m_step - spoke + spokes) % spokes;
        painter.setPen(QPen(withOpacity(color, 0.75 - 0.6 * age / spokes), radius / 4, Qt::SolidLine, Qt::RoundCap));
        painter.drawLine(QPointF(0, -0.45 * radius), QPointF(0, -0.85 * radius));
        painter.rotate(360.0 / spokes);
    }
}

void ProgressSpinner::showEvent(QShowEvent *)
{
    m_timer.start(turnTime / spokes, this);
}

void ProgressSpinner::hideEvent(QHideEvent *)
{
    m_timer.stop();
}

void ProgressSpinner::timerEvent(QTimerEvent *)
{
    m_step = (m_step + 1) % spokes;
    update();
}

}
