#pragma once

#include "Geometry/Rect.h"
#include "Values/Date.h"

#include <functional>
#include <memory>
#include <vector>

namespace duzedi {

class ClickWatch;

/// A left click in another program.
struct ClickRipple {
    Point globalPoint;
    Date timestamp;

    bool operator==(const ClickRipple &) const = default;
};

struct MouseSnapshot {
    Point globalLocation;
    std::vector<ClickRipple> ripples; // oldest first

    bool operator==(const MouseSnapshot &) const = default;
};

/// Remembers recent clicks, so that a recording can draw them. Main thread.
class MouseTrackingService {
public:
    static constexpr double rippleLifetime = 0.45; // seconds

    explicit MouseTrackingService(std::function<Date()> clock = &Date::now);
    ~MouseTrackingService();

    /// The pointer as it is now, and the clicks that aren't older than their lifetime at `now`.
    [[nodiscard]] MouseSnapshot snapshot(Date now);
    /// Sees no more clicks from now on.
    void invalidate();

private:
    std::function<Date()> m_clock;
    std::unique_ptr<ClickWatch> m_clicks;
    std::vector<ClickRipple> m_ripples;
};

}
