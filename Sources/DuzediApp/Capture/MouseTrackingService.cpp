#include "Capture/MouseTrackingService.h"

#include "Input/ClickWatch.h"
#include "Screen/ScreenSpace.h"

namespace duzedi {

MouseTrackingService::MouseTrackingService(std::function<Date()> clock)
    : m_clock(std::move(clock))
    , m_clicks(std::make_unique<ClickWatch>())
{
    QObject::connect(m_clicks.get(), &ClickWatch::pressedElsewhere, m_clicks.get(),
                     [this](Point position, Qt::MouseButton button) {
                         if (button == Qt::LeftButton)
                             m_ripples.push_back({position, m_clock()});
                     });
}

MouseTrackingService::~MouseTrackingService() = default;

MouseSnapshot MouseTrackingService::snapshot(Date now)
{
    constexpr double noise = 1e-6; // of seconds since 2001 in a double
    std::erase_if(m_ripples, [now](const ClickRipple &ripple) {
        return now.seconds - ripple.timestamp.seconds > rippleLifetime + noise;
    });
    return {globalPointer(), m_ripples};
}

void MouseTrackingService::invalidate()
{
    m_clicks.reset();
}

}
