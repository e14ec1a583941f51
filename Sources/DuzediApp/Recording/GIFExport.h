#pragma once

#include "Recording/GIFRecorder.h"
#include "Recording/GIFRecordingDraft.h"

#include <functional>
#include <stop_token>

namespace duzedi {

/// Writes a recording as an animated GIF. It takes its time: not for the main thread. `progress` hears numbers up to 1
/// on the calling one.
[[nodiscard]] tl::expected<void, GIFRecorderError>
writeGIFFile(const QString &framesPath, const GIFRecordingDraft &draft, const GIFPostProcessingOptions &options,
             const QString &path, const std::stop_token &stop, const std::function<void(double)> &progress);

}
