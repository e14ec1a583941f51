#pragma once

#include "Background/BackgroundChoices.h"

#include <QRectF>

class QPainter;

namespace duzedi {

/// A browser, a phone or a laptop around a screenshot, or nothing.
struct FrameChrome {
    BackgroundFrameStyle style = BackgroundFrameStyle::none;
    QRectF frame;
    QRectF content;
    double cornerRadius = 0; // that the user chose

    [[nodiscard]] bool isDark() const;
    /// What casts the shadow.
    [[nodiscard]] QRectF body() const;
    [[nodiscard]] double bodyCornerRadius() const;
    [[nodiscard]] double contentCornerRadius() const;

    /// The screenshot is drawn into it afterwards.
    void paint(QPainter &painter) const;
};

}
