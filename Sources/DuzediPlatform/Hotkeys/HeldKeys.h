#pragma once

#include <cstdint>
#include <map>
#include <optional>

namespace duzedi {

/// Tells a new press of a key from the repeats while it is held.
class HeldKeys {
public:
    /// Whether this press is a new one. Times are the server's, in milliseconds.
    bool press(std::uint8_t keycode, std::uint32_t time)
    {
        const auto [held, isNew] = m_releaseTimes.try_emplace(keycode);
        // The server puts a release right before each repeat, at the same time or a tick earlier.
        const bool pressedAgain = held->second && time - *held->second > 2;
        held->second.reset();
        return isNew || pressedAgain;
    }

    /// A release that may only belong to a repeat.
    void maybeRelease(std::uint8_t keycode, std::uint32_t time)
    {
        if (const auto held = m_releaseTimes.find(keycode); held != m_releaseTimes.end())
            held->second = time;
    }

    void release(std::uint8_t keycode) { m_releaseTimes.erase(keycode); }

    template <typename IsDown>
    void releaseUnless(IsDown isDown)
    {
        std::erase_if(m_releaseTimes, [&](const auto &held) { return !isDown(held.first); });
    }

    [[nodiscard]] bool isEmpty() const { return m_releaseTimes.empty(); }

private:
    std::map<std::uint8_t, std::optional<std::uint32_t>> m_releaseTimes;
};

}
