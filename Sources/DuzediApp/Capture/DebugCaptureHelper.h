#pragma once

#include "Capture/CapturedWindowInfo.h"
#include "Screen/ScreenSpace.h"

#include <QImage>
#include <QUrl>

#include <chrono>
#include <mutex>
#include <vector>

namespace duzedi {

/// An optional local service for debugging, which answers pictures and window lists over HTTP.
class DebugCaptureHelper {
public:
    struct Settings {
        QUrl address; // without one the helper isn't used
        bool listsWindows = false; // where the screen itself can't be seen
    };

    /// With the settings of the program's Info file.
    static DebugCaptureHelper &shared();
    /// Not while captures run.
    void configure(const Settings &settings);

    // Callable from any thread, which they block for at most 8 s.

    /// A null image without a helper, and when it fails. `toolRect`: whole points from the
    /// upper left corner of the desktop, y downwards.
    [[nodiscard]] QImage capture(const QRect &toolRect) const;
    [[nodiscard]] std::optional<std::vector<CapturedWindowInfo>> windows(qint64 excluding, const ScreenSpace &space);

private:
    explicit DebugCaptureHelper(Settings settings);

    struct Listing {
        qint64 excluding = 0;
        std::chrono::steady_clock::time_point fetchedAt;
        std::vector<CapturedWindowInfo> windows;
    };

    Settings m_settings;
    std::mutex m_mutex;
    std::optional<Listing> m_latest;
};

}
