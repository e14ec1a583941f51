#pragma once

#include <QString>
#include <QStringList>

#include <chrono>
#include <map>
#include <optional>

#include <sys/types.h>

namespace duzedi::testing {

using Environment = std::map<QString, QString>;

/// A child process that never outlives this one, however this one ends.
/// Start it from the main thread: the kernel ends it together with the thread that started it.
class OwnedProcess {
public:
    struct Start {
        QStringList command; // the program, looked up in PATH, and its arguments
        Environment environment; // all of it
        QString outputFile; // both streams are appended here
        int inheritedFile = -1; // a descriptor that the child keeps under the same number
        int standardInput = -1; // /dev/null without one
        bool endsWithUs = true;
    };

    OwnedProcess() = default;
    /// Throws std::runtime_error when no process can be made.
    explicit OwnedProcess(const Start &start);
    OwnedProcess(OwnedProcess &&other) noexcept;
    OwnedProcess &operator=(OwnedProcess &&other) noexcept;
    ~OwnedProcess();

    [[nodiscard]] pid_t pid() const { return m_pid; }
    [[nodiscard]] bool isRunning();
    /// The exit code, or minus the signal's number; none while it runs.
    [[nodiscard]] std::optional<int> result();
    void signal(int number);
    /// Asks it to end, and forces it when it hasn't within the limit.
    void stop(std::chrono::milliseconds limit = std::chrono::seconds(3));

private:
    pid_t m_pid = -1;
    std::optional<int> m_result;
};

}
