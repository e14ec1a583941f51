#pragma once

#include "Input/InputOnlyWindow.h"
#include "Recording/LongshotConfig.h"

#include <optional>

namespace duzedi {

/// Scrolls the page in a region by the wheel, as far as a step may go. How far a notch goes is up to the program there,
/// so it begins with one and learns. Between two steps the pointer is kept from the page, which then shows no marks of
/// it. Belongs to one thread.
class LongshotAutoScroller {
public:
    LongshotAutoScroller(XConnection &x, const QRect &region, const QRegion &panels, LongshotSpeed speed);

    /// Into the middle of the region.
    void fetchPointer() const;
    /// Of the region, where the page may mark what lies under the pointer.
    [[nodiscard]] std::optional<int> pointerRow() const;
    /// The pointer is where the wheel moves the page and nothing else.
    [[nodiscard]] bool canTurn() const;
    /// By a step, or by less where the page must not move so far; by a notch at least.
    void turn(int largestStep);
    /// One more notch, when the last ones seem to have moved nothing.
    void nudge() { turnBy(1); }
    /// How far the page must have moved since it was last seen; unknown at first.
    [[nodiscard]] std::optional<double> expectedShift() const;
    void learn(int shift);
    void forgetTurns() { m_turned = 0; }

    void keepPointerOff() const { m_shield.show(); }
    void letPointerIn() const { m_shield.hide(); }

private:
    void turnBy(int notches);

    XConnection &m_x;
    QRect m_region;
    QRegion m_page; // the region without the panels
    InputOnlyWindow m_shield;
    double m_step; // pixels
    double m_notch = 0;
    int m_turned = 0; // notches since the page was last seen
};

}
