#include "Media/SoundAlignment.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

SoundAlignment::Fit SoundAlignment::fit(double time, std::int64_t samples)
{
    constexpr double gap = 0.1; // seconds: no clock drifts so far between two blocks
    constexpr double tolerance = 0.005;
    constexpr double noticeable = 0.03; // when it lasts
    constexpr double smoothing = 1.0 / 32;

    const std::int64_t late = std::llround(time * m_rate) - m_end;
    m_late += (static_cast<double>(late) - m_late) * smoothing;
    Fit fit{.silence = 0, .skipped = 0, .length = samples};
    if (!m_hasBegun || std::abs(static_cast<double>(late)) > gap * m_rate || std::abs(m_late) > noticeable * m_rate) {
        fit.silence = std::max<std::int64_t>(late, 0);
        fit.skipped = std::clamp<std::int64_t>(-late, 0, samples);
        fit.length -= fit.skipped;
        m_hasBegun = fit.length > 0;
        m_late = 0;
    } else {
        // At most one sample in two hundred: nobody hears it, and cards go much less wrong.
        const std::int64_t limit = std::max<std::int64_t>(samples / 200, 1);
        fit.length += std::clamp(static_cast<std::int64_t>(m_late / (tolerance * m_rate)), -limit, limit);
    }
    m_end += fit.silence + fit.length;
    return fit;
}

}
