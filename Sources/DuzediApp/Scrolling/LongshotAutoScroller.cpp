#include "Scrolling/LongshotAutoScroller.h"

#include "Input/ScrollWheel.h"
#include "Scrolling/LongshotOverlapMatcher.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace duzedi {

namespace {

/// Xfce's window manager looks at each turn itself before it passes it on, to what lies below the pointer by then.
constexpr std::chrono::milliseconds timeToPassOn{20};

/// Of the region's height.
double stepShare(LongshotSpeed speed)
{
    switch (speed) {
    case LongshotSpeed::slow:
        return 0.45;
    case LongshotSpeed::normal:
        return 0.55;
    case LongshotSpeed::fast:
        return 0.65;
    }
    return 0.55;
}

}

LongshotAutoScroller::LongshotAutoScroller(XConnection &x, const QRect &region, const QRegion &panels,
                                           LongshotSpeed speed)
    : m_x(x)
    , m_region(region)
    , m_page(QRegion(region) - panels)
    , m_shield(x)
    , m_step(
          std::min(stepShare(speed) * region.height(), double(LongshotOverlapMatcher::largestShift(region.height()))))
{
    m_shield.setPixels(m_page);
}

void LongshotAutoScroller::fetchPointer() const
{
    PointerState::moveTo(m_x, m_region.center());
}

std::optional<int> LongshotAutoScroller::pointerRow() const
{
    const QPoint position = PointerState::current(m_x).position;
    return m_page.contains(position) ? std::optional(position.y() - m_region.top()) : std::nullopt;
}

bool LongshotAutoScroller::canTurn() const
{
    const PointerState pointer = PointerState::current(m_x);
    return !pointer.isInUse && m_page.contains(pointer.position);
}

void LongshotAutoScroller::turn(int largestStep)
{
    turnBy(m_notch > 0 ? std::max(int(std::min(m_step, double(largestStep)) / m_notch), 1) : 1);
}

void LongshotAutoScroller::turnBy(int notches)
{
    letPointerIn();
    ScrollWheel::turnDown(m_x, notches);
    std::this_thread::sleep_for(timeToPassOn);
    keepPointerOff();
    m_turned += notches;
}

std::optional<double> LongshotAutoScroller::expectedShift() const
{
    return m_notch > 0 ? std::optional(m_notch * m_turned) : std::nullopt;
}

/// At its end a page moves less than the wheel was turned: only the longest way is that of a notch.
void LongshotAutoScroller::learn(int shift)
{
    if (m_turned > 0)
        m_notch = std::max(m_notch, double(shift) / m_turned);
    m_turned = 0;
}

}
