#pragma once

#include "Glass/RuzidizoGlassTheme.h"

#include <QRectF>

class QPainter;
class QStyleOption;

namespace duzedi {

/// The shapes of the common controls: buttons, fields, check marks, sliders. `GlassStyle` gives them to Qt's widgets.
class GlassControlPainter {
public:
    struct State {
        bool enabled = true;
        bool hovered = false;
        bool pressed = false;
        bool on = false;
        bool focused = false; // by the keyboard

        /// Of a control that Qt wants painted.
        static State of(const QStyleOption &option);
    };

    static constexpr double controlRadius = 7;

    GlassControlPainter(QPainter &painter, const RuzidizoGlassTheme &theme);
    GlassControlPainter(QPainter &painter, const QStyleOption &option);
    ~GlassControlPainter();
    GlassControlPainter(const GlassControlPainter &) = delete;
    GlassControlPainter &operator=(const GlassControlPainter &) = delete;

    void button(const QRectF &rect, const State &state, bool prominent) const;
    void field(const QRectF &rect, const State &state) const;
    void checkBox(const QRectF &rect, const State &state, bool partly) const;
    /// A switch whose knob is this far on its way from off (0) to on (1).
    void toggle(const QRectF &rect, double share, const State &state) const;
    void radioButton(const QRectF &rect, const State &state) const;
    /// `filled` is the part of the groove up to the handle.
    void slider(const QRectF &groove, const QRectF &filled, const QRectF &handle, const State &state) const;
    void sliderHandle(const QRectF &rect, const State &state) const;
    void scrollHandle(const QRectF &rect, const State &state) const;
    void progress(const QRectF &groove, const QRectF &filled) const;
    void focusRing(const QRectF &rect, double cornerRadius) const;

private:
    [[nodiscard]] QColor outline() const;
    void shape(const QRectF &rect, double cornerRadius, const QColor &fill, const QColor &stroke) const;

    QPainter &m_painter;
    const RuzidizoGlassTheme &m_theme;
};

}
