#include "Controller/Recordings/RunningGIF.h"

#include "Controller/FlowHost.h"
#include "Controller/Recordings/RecordingWindows.h"
#include "Controller/RegionRequests.h"
#include "Exports/FileNameBuilder.h"
#include "Preferences/AppPreferences.h"
#include "Recording/GIFAnnotationCanvasView.h"
#include "Recording/GIFAnnotationTools.h"
#include "Recording/GIFExport.h"
#include "Recording/GIFPostProcessingWindow.h"
#include "Recording/RecordingControlTimeFormatter.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Storage/UnfinishedFile.h"
#include "Storage/UserFiles.h"

#include <algorithm>

namespace duzedi {

namespace {

GIFRecorder::Session session(const Rect &rect, const AppPreferences &preferences, const RecordingOptions &options)
{
    return {.rect = rect,
            .fps = std::max(1, static_cast<int>(preferences.gifFPS)),
            .maxDuration = std::max(1.0, preferences.gifMaxDuration),
            .mouseOverlayOptions = {options.showsCursor, options.showsClickEffects},
            .maxFramePixelDimension = 960 + 320 * static_cast<int>(options.quality)};
}

std::optional<QUrl> failed(const FileError &error)
{
    RuntimeLogger::log(QStringLiteral("GIF export draft failure error=") + error.text());
    return std::nullopt;
}

FinishedRecording::Export exportOf(const GIFRecordingFolder &recording, const GIFRecordingDraft &draft,
                                   const GIFPostProcessingOptions &options, const QString &folder)
{
    return [=](const std::stop_token &stop, const std::function<void(double)> &progress) -> std::optional<QUrl> {
        if (const auto made = makeFolder(folder); !made)
            return failed(made.error());
        const auto unfinished = UnfinishedFile::create(folder);
        if (!unfinished)
            return failed(unfinished.error());
        if (!writeGIFFile(recording.framesPath(), draft, options, unfinished->path(), stop, progress))
            return std::nullopt;
        const auto file = FileNameBuilder::moveToFreeName(unfinished->path(), ExportKind::gif, folder, Date::now());
        return file ? std::optional(*file) : failed(file.error());
    };
}

/// False when it holds no picture. `notice`: what the user should know of it.
bool open(RecordingWindows &windows, const GIFRecordingFolder &folder, const GIFRecordingDraft &draft,
          std::optional<L10nKey> notice)
{
    auto frames = FrameFileReader::open(folder.framesPath());
    if (!frames)
        return false;
    const auto window = std::make_shared<GIFPostProcessingWindow>(*std::move(frames), draft);
    if (notice)
        window->showFailure(text(*notice));
    windows.open({.window = window,
                  .result = {.file = {.kind = ExportKind::gif, .source = draft.source},
                             .context = {draft.displayID, draft.captureFrame}},
                  .isCopied = draft.autoCopy,
                  .erase = [folder] { folder.erase(); },
                  .prepareExport = [folder, draft, window = window.get()](
                                       const QString &to) { return exportOf(folder, draft, window->options(), to); },
                  .exporting = AppViewState::finalizingGif,
                  .failure = L10nKey::errorGifExportFailed});
    return true;
}

}

RunningRecording::Begun RunningGIF::begin(FlowHost &host, RecordingWindows &windows, const SelectedRegion &region,
                                          const RecordingOptions &options, bool withAnnotations)
{
    const auto folder = GIFRecordingFolder::create();
    if (folder)
        return std::make_unique<RunningGIF>(host, windows, *folder, region, options, withAnnotations);
    RuntimeLogger::log(QStringLiteral("GIF recording folder failed error=") + folder.error().text());
    return tl::unexpected(L10nKey::errorGifExportFailed);
}

RunningGIF::RunningGIF(FlowHost &host, RecordingWindows &windows, const GIFRecordingFolder &folder,
                       const SelectedRegion &region, const RecordingOptions &options, bool withAnnotations)
    : RunningRecording(host)
    , m_windows(windows)
    , m_folder(folder)
    , m_draft{.fps = std::max(1, static_cast<int>(host.preferences().gifFPS)),
              .autoCopy = host.preferences().exportAfterCopy,
              .source = region.source,
              .displayID = region.selection.screen.displayID,
              .captureFrame = region.selection.rect}
    , m_recorder(session(region.selection.rect, host.preferences(), options), folder.framesPath())
{
    GIFAnnotationTools *tools = nullptr;
    if (withAnnotations) {
        m_annotations =
            std::make_unique<GIFAnnotationPrototypeSession>([this] { return m_recorder.recordingElapsedTime(); });
        connect(m_annotations.get(), &GIFAnnotationPrototypeSession::annotationsChanged, this, &RunningGIF::save);
        m_canvas = std::make_unique<GIFAnnotationCanvasView>(region.selection.rect, *m_annotations);
        m_canvas->show();
        tools = new GIFAnnotationTools(region.selection.rect, *m_annotations);
    }
    save();
    showPanels(region, true, tools);
    setState(AppViewState::recordingGif);
    connect(&bar(), &GIFControlBarView::pauseToggled, this, &RunningGIF::togglePause);

    const L10nKey progress =
        withAnnotations ? L10nKey::messageRecordingProgress : L10nKey::messageRecordingWindowProgress;
    const auto showTime = [this, progress, limit = std::max(1.0, host.preferences().gifMaxDuration)](double elapsed) {
        bar().setTime(RecordingControlTimeFormatter::gifProgress(elapsed, limit));
        m_host.setLastMessage(
            LocalizationStore::shared().format(progress, {static_cast<int>(elapsed), static_cast<int>(limit)}));
    };
    showTime(0);
    connect(&m_recorder, &GIFRecorder::ticked, this, showTime);
    connect(&m_recorder, &GIFRecorder::mustEnd, this, [this](bool hasFailed) {
        m_hasFailed = hasFailed;
        Q_EMIT stopWanted();
    });
}

RunningGIF::~RunningGIF()
{
    if (!m_hasEnded && !finish())
        m_folder.erase();
    hidePanels(); // their tools draw on the canvas
}

void RunningGIF::togglePause()
{
    const bool pauses = !m_recorder.isPaused();
    if (pauses)
        m_recorder.pause();
    else
        m_recorder.resume();
    bar().setPaused(pauses);
    setState(pauses ? AppViewState::pausedGif : AppViewState::recordingGif);
    if (pauses)
        m_host.setLastMessage(text(L10nKey::messageGifPaused));
}

void RunningGIF::stop()
{
    const auto finished = finish();
    hidePanels();
    if (!finished)
        m_folder.erase();
    const auto notice = m_hasFailed ? std::optional(L10nKey::errorRecordingEndedEarly) : std::nullopt;
    if (!finished || !open(m_windows, m_folder, m_draft, notice))
        m_host.showError(errorDescription(GIFRecorderError::noFrames));
    Q_EMIT ended();
}

void RunningGIF::cancel()
{
    std::ignore = finish();
    m_folder.erase();
}

tl::expected<void, GIFRecorderError> RunningGIF::finish()
{
    m_hasEnded = true;
    if (m_canvas)
        m_canvas->finish();
    auto finished = m_recorder.finish();
    if (finished) {
        m_draft.recordingDuration = m_recorder.recordingElapsedTime();
        save(); // a full disk may have kept an older one, without what hides something
    }
    return finished;
}

void RunningGIF::save()
{
    if (m_annotations)
        m_draft.annotationExportPlan = GIFAnnotationExportPlan{m_annotations->timeline(), m_draft.captureFrame->size()};
    m_folder.save(m_draft);
}

void RunningGIF::recover(RecordingWindows &windows)
{
    for (const GIFRecordingFolder &folder : GIFRecordingFolder::unfinished()) {
        const GIFRecordingDraft draft = folder.load();
        open(windows, folder, draft,
             draft.hasLostAnnotations ? std::optional(L10nKey::gifEditorDrawingsLost) : std::nullopt);
    }
}

}
