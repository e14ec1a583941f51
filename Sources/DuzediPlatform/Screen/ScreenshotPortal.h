#pragma once

#include <QImage>
#include <QString>

#include <chrono>

#include <tl/expected.hpp>

namespace duzedi {

/// The desktop's own screenshot service, for sessions whose screen X11 doesn't see.
class ScreenshotPortal {
public:
    /// All screens in one picture. Blocks the calling thread, whose events wait meanwhile.
    /// The file through which the picture comes is removed. The failure is a text for the log.
    [[nodiscard]] static tl::expected<QImage, QString> capture(std::chrono::milliseconds limit);
};

}
