#pragma once

#include <chrono>
#include <cstdlib>
#include <utility>

namespace duzedi {

/// Two fingers that push a card away. One movement, with all that a touchpad sends after it, counts once, so that the
/// next card, which glides under the pointer, stays.
class SwipeGesture {
public:
    /// Takes what a wheel event tells, in eighths of a degree. True when the movement is long enough now.
    bool add(int distance, std::chrono::milliseconds time)
    {
        constexpr std::chrono::milliseconds pause{250};
        if (time - m_lastTime > pause) {
            m_distance = 0;
            m_isSpent = false;
        }
        m_lastTime = time;
        m_distance += distance;
        constexpr int enough = 120; // one notch of a wheel
        return std::abs(m_distance) >= enough && !std::exchange(m_isSpent, true);
    }

private:
    std::chrono::milliseconds m_lastTime{0};
    int m_distance = 0;
    bool m_isSpent = false;
};

}
