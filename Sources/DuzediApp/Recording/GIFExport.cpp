#include "Recording/GIFExport.h"

#include "Media/FrameFile.h"
#include "Media/GifWriter.h"
#include "Recording/GIFAnnotationFrameRenderer.h"
#include "Recording/GIFFrameTiming.h"
#include "Recording/GIFRenderContext.h"
#include "Shell/Log/RuntimeLogger.h"

#include <optional>

namespace duzedi {

tl::expected<void, GIFRecorderError> writeGIFFile(const QString &framesPath, const GIFRecordingDraft &draft,
                                                  const GIFPostProcessingOptions &options, const QString &path,
                                                  const std::stop_token &stop,
                                                  const std::function<void(double)> &progress)
{
    auto frames = FrameFileReader::open(framesPath);
    if (!frames)
        return tl::unexpected(GIFRecorderError::noFrames);
    const GIFFrameTiming timing = GIFFrameTiming::forExport(frames->times(), static_cast<int>(draft.fps),
                                                            draft.recordingDuration, options.segments);
    RuntimeLogger::log(QStringLiteral("GIF export stats captured=%1 exported=%2 requestedFps=%3 delay=%4 duration=%5")
                           .arg(frames->times().size())
                           .arg(timing.slots.size())
                           .arg(draft.fps)
                           .arg(timing.delay)
                           .arg(draft.recordingDuration));

    constexpr double writing = 0.95; // of the progress; the rest is the file's end
    std::optional<GIFRenderContext> background;
    if (options.backgroundComposition)
        background.emplace(frames->size(), *options.backgroundComposition);
    GifWriter writer(path, background ? background->canvasSize() : frames->size());
    for (std::size_t i = 0; i < timing.slots.size(); ++i) {
        const GIFExportSlot &slot = timing.slots[i];
        QImage picture = frames->picture(slot.frame);
        if (picture.isNull() || stop.stop_requested())
            return tl::unexpected(GIFRecorderError::exportFailed);
        if (draft.annotationExportPlan)
            picture = annotatedFrame(picture, *draft.annotationExportPlan, slot.time);
        writer.add(background ? background->render(picture) : picture, timing.delay);
        progress(writing * static_cast<double>(i + 1) / static_cast<double>(timing.slots.size()));
    }
    if (const auto finished = writer.finish(); !finished) {
        RuntimeLogger::log(QStringLiteral("GIF export write failed error=") + finished.error().text());
        return tl::unexpected(GIFRecorderError::exportFailed);
    }
    progress(1);
    return {};
}

}
