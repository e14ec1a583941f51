#pragma once

class QPainter;
class QRectF;

namespace duzedi {

struct RuzidizoGlassTheme;
struct SoftShadow;

/// What lies behind a choice in the library window.
struct LibrarySegmentSurface {
    double cornerRadius = 0;
    bool isPressedIn = false;
    double raised = 0; // from 0 to 1; counts only while it isn't pressed in

    void paint(QPainter &painter, const QRectF &rect, const RuzidizoGlassTheme &theme) const;
    [[nodiscard]] SoftShadow shadow(const RuzidizoGlassTheme &theme) const;
};

}
