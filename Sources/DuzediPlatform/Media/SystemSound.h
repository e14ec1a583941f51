#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <span>

namespace duzedi {

/// What the computer plays, as it is heard on the default output, and never what a microphone hears. It follows the
/// user to another output.
class SystemSound {
public:
    static constexpr int rate = 48000;

    /// Called on a thread of its own, with two values for each sample, left and right, and the time of the first one.
    using Receiver = std::function<void(std::span<const float>, std::chrono::steady_clock::time_point)>;

    /// Null where there is no sound server or no output. Waits for the server.
    [[nodiscard]] static std::unique_ptr<SystemSound> listen(Receiver receiver);
    ~SystemSound();
    SystemSound(const SystemSound &) = delete;
    SystemSound &operator=(const SystemSound &) = delete;

private:
    class Connection;
    explicit SystemSound(std::unique_ptr<Connection> connection);
    std::unique_ptr<Connection> m_connection;
};

}
