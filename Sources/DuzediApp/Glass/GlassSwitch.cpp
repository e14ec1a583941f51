#include "Glass/GlassSwitch.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassControlPainter.h"
#include "Glass/GlassFont.h"

#include <QPainter>
#include <QStyleOptionButton>

#include <algorithm>

namespace duzedi {

namespace {

constexpr QSize switchSize{36, 20};
constexpr int focusRoom = 2; // around the switch
constexpr int gap = 12; // between text and switch
constexpr int textFlags = Qt::AlignLeft | Qt::AlignVCenter | Qt::TextWordWrap;

}

GlassSwitch::GlassSwitch(QWidget *parent)
    : QCheckBox(parent)
{
    setFont(glassFont(12.5, QFont::DemiBold));
    setAttribute(Qt::WA_Hover);
    QSizePolicy policy(QSizePolicy::Preferred, QSizePolicy::Preferred);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
    m_move.setDuration(120);
    m_move.setEasingCurve(QEasingCurve::OutCubic);
    connect(&m_move, &QVariantAnimation::valueChanged, this, qOverload<>(&QWidget::update));
}

QSize GlassSwitch::sizeHint() const
{
    const QSize control = switchSize + QSize(2 * focusRoom, 2 * focusRoom);
    if (text().isEmpty())
        return control;
    return {fontMetrics().horizontalAdvance(text()) + 1 + gap + control.width(),
            std::max(control.height(), fontMetrics().height())};
}

QSize GlassSwitch::minimumSizeHint() const
{
    return {std::min(sizeHint().width(), 120), sizeHint().height()};
}

int GlassSwitch::heightForWidth(int width) const
{
    return std::max(sizeHint().height(), textRect(width).height());
}

QRect GlassSwitch::textRect(int width) const
{
    const QRect room(0, 0, width - switchSize.width() - 2 * focusRoom - gap, 10000);
    return text().isEmpty() ? QRect() : fontMetrics().boundingRect(room, textFlags, text());
}

/// Only a choice of the user lets the knob glide.
void GlassSwitch::nextCheckState()
{
    m_move.setStartValue(isChecked() ? 1.0 : 0.0);
    m_move.setEndValue(isChecked() ? 0.0 : 1.0);
    m_move.start();
    QCheckBox::nextCheckState();
}

void GlassSwitch::paintEvent(QPaintEvent *)
{
    QStyleOptionButton option;
    initStyleOption(&option);
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setPen(isEnabled() ? theme.primaryText : theme.tertiaryText);
    painter.drawText(rect().adjusted(0, 0, -switchSize.width() - 2 * focusRoom - gap, 0), textFlags, text());

    const bool isMoving = m_move.state() == QAbstractAnimation::Running;
    const double share = isMoving ? m_move.currentValue().toDouble() : isChecked() ? 1 : 0;
    const QRectF place(QPointF(width() - switchSize.width() - focusRoom, (height() - switchSize.height()) / 2),
                       switchSize);
    GlassControlPainter(painter, theme).toggle(place, share, GlassControlPainter::State::of(option));
}

}
