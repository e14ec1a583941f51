#pragma once

#include <cstdint>

namespace duzedi {

/// Keeps sound in step with the clock that the pictures follow. A sound card has its own, and may pause.
class SoundAlignment {
public:
    explicit SoundAlignment(int rate)
        : m_rate(rate)
    {
    }

    /// What to do with a block, in samples.
    struct Fit {
        std::int64_t silence = 0; // before it
        std::int64_t skipped = 0; // of its beginning
        std::int64_t length = 0; // that the rest is stretched to

        bool operator==(const Fit &) const = default;
    };
    /// `time`: the measured one of the block's first sample, in seconds.
    [[nodiscard]] Fit fit(double time, std::int64_t samples);
    /// The number of samples so far.
    [[nodiscard]] std::int64_t end() const { return m_end; }

private:
    int m_rate;
    std::int64_t m_end = 0;
    double m_late = 0; // samples, smoothed: single measurements vary by milliseconds
    bool m_hasBegun = false;
};

}
