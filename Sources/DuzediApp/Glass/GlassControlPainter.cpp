#include "Glass/GlassControlPainter.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoPalette.h"
#include "Glass/SoftShadow.h"

#include <QPainter>
#include <QStyleOption>

#include <algorithm>

namespace duzedi {

namespace {

const QColor &accent()
{
    return RuzidizoPalette::selectionBlue;
}

QColor accentFor(const GlassControlPainter::State &state)
{
    if (!state.enabled)
        return withOpacity(accent(), 0.4);
    if (state.pressed)
        return accent().darker(115);
    return state.hovered ? accent().lighter(112) : accent();
}

QColor black(int alpha)
{
    return {0, 0, 0, alpha};
}

QColor white(int alpha)
{
    return {255, 255, 255, alpha};
}

}

GlassControlPainter::State GlassControlPainter::State::of(const QStyleOption &option)
{
    State state;
    state.enabled = option.state & QStyle::State_Enabled;
    state.hovered = state.enabled && (option.state & QStyle::State_MouseOver);
    state.pressed = state.enabled && (option.state & QStyle::State_Sunken);
    state.on = option.state & QStyle::State_On;
    state.focused = (option.state & QStyle::State_HasFocus) && (option.state & QStyle::State_KeyboardFocusChange);
    return state;
}

GlassControlPainter::GlassControlPainter(QPainter &painter, const RuzidizoGlassTheme &theme)
    : m_painter(painter)
    , m_theme(theme)
{
    m_painter.save();
    m_painter.setRenderHint(QPainter::Antialiasing);
    m_painter.setBrush(Qt::NoBrush);
}

GlassControlPainter::GlassControlPainter(QPainter &painter, const QStyleOption &option)
    : GlassControlPainter(painter, glassTheme(option.palette))
{
}

GlassControlPainter::~GlassControlPainter()
{
    m_painter.restore();
}

QColor GlassControlPainter::outline() const
{
    return m_theme.isDark() ? white(40) : black(34);
}

void GlassControlPainter::shape(const QRectF &rect, double cornerRadius, const QColor &fill, const QColor &stroke) const
{
    m_painter.fillPath(glassRoundedRect(rect, cornerRadius), fill);
    m_painter.setPen(QPen(stroke, 1));
    m_painter.drawPath(glassRoundedRect(rect.adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5));
}

void GlassControlPainter::button(const QRectF &rect, const State &state, bool prominent) const
{
    // One point below is left for the shadow, one on each side for the focus ring.
    const QRectF body = rect.adjusted(1, 1, -1, -2);
    if (state.enabled && !state.pressed)
        SoftShadow{black(m_theme.isDark() ? 70 : 26), 1.5, 1}.paintAround(m_painter, body, controlRadius);
    if (prominent) {
        shape(body, controlRadius, accentFor(state), white(state.enabled ? 36 : 0));
    } else if (state.on) {
        shape(body, controlRadius, m_theme.selectedFill, m_theme.selectedStroke);
    } else {
        const QColor fill = state.pressed ? m_theme.controlPressedFill
            : state.hovered               ? m_theme.controlHighlight
                                          : m_theme.elevatedSurfaceFill;
        shape(body, controlRadius, withOpacity(fill, state.enabled ? 1 : 0.5),
              withOpacity(outline(), state.enabled ? 1 : 0.6));
    }
    if (state.focused)
        focusRing(body, controlRadius);
}

void GlassControlPainter::field(const QRectF &rect, const State &state) const
{
    const QRectF body = rect.adjusted(1, 1, -1, -1);
    const QColor fill = m_theme.isDark() ? black(46) : white(230);
    shape(body, controlRadius - 1, withOpacity(fill, state.enabled ? 1 : 0.5), outline());
    if (state.focused)
        focusRing(body, controlRadius - 1);
}

void GlassControlPainter::checkBox(const QRectF &rect, const State &state, bool partly) const
{
    const double radius = rect.width() * 0.28;
    if (!state.on && !partly) {
        shape(rect, radius, state.pressed ? m_theme.controlPressedFill : m_theme.elevatedSurfaceFill,
              m_theme.isDark() ? white(state.enabled ? 76 : 40) : black(state.enabled ? 70 : 34));
    } else {
        shape(rect, radius, accentFor(state), white(30));
        const double unit = rect.width() / 16;
        QPainterPath mark;
        if (partly) {
            mark.moveTo(rect.topLeft() + QPointF(4.5, 8) * unit);
            mark.lineTo(rect.topLeft() + QPointF(11.5, 8) * unit);
        } else {
            mark.moveTo(rect.topLeft() + QPointF(4.2, 8.4) * unit);
            mark.lineTo(rect.topLeft() + QPointF(7, 11.2) * unit);
            mark.lineTo(rect.topLeft() + QPointF(11.9, 5.2) * unit);
        }
        m_painter.setPen(QPen(Qt::white, 1.9 * unit, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        m_painter.drawPath(mark);
    }
    if (state.focused)
        focusRing(rect, radius);
}

void GlassControlPainter::toggle(const QRectF &rect, double share, const State &state) const
{
    const double radius = rect.height() / 2;
    const int strength = state.hovered ? 66 : 50;
    const QColor off = m_theme.isDark() ? white(strength) : black(strength);
    m_painter.fillPath(glassRoundedRect(rect, radius), withOpacity(off, (1 - share) * (state.enabled ? 1 : 0.5)));
    m_painter.fillPath(glassRoundedRect(rect, radius), withOpacity(accentFor(state), share));

    constexpr double inset = 2;
    const double side = rect.height() - 2 * inset;
    const QRectF knob(rect.x() + inset + share * (rect.width() - 2 * inset - side), rect.y() + inset, side, side);
    SoftShadow{black(50), 2, 1}.paintAround(m_painter, knob, side / 2);
    m_painter.fillPath(glassRoundedRect(knob, side / 2), withOpacity(Qt::white, state.enabled ? 1 : 0.8));
    if (state.focused)
        focusRing(rect, radius);
}

void GlassControlPainter::radioButton(const QRectF &rect, const State &state) const
{
    const double radius = rect.width() / 2;
    if (state.on) {
        shape(rect, radius, accentFor(state), white(30));
        m_painter.setPen(Qt::NoPen);
        m_painter.setBrush(Qt::white);
        m_painter.drawEllipse(rect.center(), radius * 0.38, radius * 0.38);
        m_painter.setBrush(Qt::NoBrush);
    } else {
        shape(rect, radius, state.pressed ? m_theme.controlPressedFill : m_theme.elevatedSurfaceFill,
              m_theme.isDark() ? white(76) : black(70));
    }
    if (state.focused)
        focusRing(rect, radius);
}

void GlassControlPainter::slider(const QRectF &groove, const QRectF &filled, const QRectF &handle,
                                 const State &state) const
{
    const auto rounding = [](const QRectF &rect) { return std::min(rect.width(), rect.height()) / 2; };
    m_painter.fillPath(glassRoundedRect(groove, rounding(groove)), m_theme.isDark() ? white(46) : black(34));
    m_painter.fillPath(glassRoundedRect(filled, rounding(groove)), withOpacity(accent(), state.enabled ? 1 : 0.4));
    sliderHandle(handle, state);
}

void GlassControlPainter::sliderHandle(const QRectF &handle, const State &state) const
{
    const double radius = handle.width() / 2;
    SoftShadow{black(60), 3, 1}.paintAround(m_painter, handle, radius);
    const QColor knob = m_theme.isDark() ? QColor(226, 229, 236) : QColor(255, 255, 255);
    shape(handle, radius, state.pressed ? knob.darker(106) : knob, black(m_theme.isDark() ? 80 : 44));
    if (state.focused)
        focusRing(handle, radius);
}

void GlassControlPainter::scrollHandle(const QRectF &rect, const State &state) const
{
    const int strength = state.pressed ? 140 : state.hovered ? 110 : 70;
    m_painter.fillPath(glassRoundedRect(rect, std::min(rect.width(), rect.height()) / 2),
                       m_theme.isDark() ? white(strength) : black(strength));
}

void GlassControlPainter::progress(const QRectF &groove, const QRectF &filled) const
{
    const double radius = groove.height() / 2;
    m_painter.fillPath(glassRoundedRect(groove, radius), m_theme.isDark() ? white(40) : black(28));
    m_painter.fillPath(glassRoundedRect(filled, radius), accent());
}

void GlassControlPainter::focusRing(const QRectF &rect, double cornerRadius) const
{
    m_painter.setPen(QPen(withOpacity(m_theme.isDark() ? QColor(92, 156, 255) : accent(), 0.65), 2));
    m_painter.drawPath(glassRoundedRect(rect, cornerRadius));
}

}
