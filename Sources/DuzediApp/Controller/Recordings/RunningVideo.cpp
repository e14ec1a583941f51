#include "Controller/Recordings/RunningVideo.h"

#include "Controller/FlowHost.h"
#include "Controller/Recordings/RecordingWindows.h"
#include "Controller/RegionRequests.h"
#include "Exports/FileNameBuilder.h"
#include "Preferences/AppPreferences.h"
#include "Recording/RecordingControlTimeFormatter.h"
#include "Recording/VideoPostProcessingWindow.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QFileInfo>

namespace duzedi {

namespace {

std::optional<QUrl> moveMovie(const QString &path, ExportKind kind, const QString &folder)
{
    const auto moved = FileNameBuilder::moveToFreeName(path, kind, folder, Date::now());
    if (!moved) {
        RuntimeLogger::log(
            QStringLiteral("Video export failed destination=%1 error=%2").arg(folder, moved.error().text()));
        return std::nullopt;
    }
    const QFileInfo file(moved->toLocalFile());
    RuntimeLogger::log(
        QStringLiteral("Video export verified before success url=%1 bytes=%2").arg(file.filePath()).arg(file.size()));
    return *moved;
}

FinishedRecording finished(const VideoRecordingFolder &folder, bool isCopied)
{
    const RecordingOrigin &origin = folder.origin();
    return {.window = std::make_shared<VideoPostProcessingWindow>(folder.moviePath()),
            .result = {.file = {.kind = folder.kind(), .source = origin.source},
                       .context = {origin.displayID, origin.captureFrame}},
            .isCopied = isCopied,
            .erase = [folder] { folder.erase(); },
            .prepareExport =
                [folder](const QString &destination) {
                    return [folder, destination](const std::stop_token &, const auto &) {
                        return moveMovie(folder.moviePath(), folder.kind(), destination);
                    };
                },
            .failure = L10nKey::errorVideoExportFailed};
}

}

RunningRecording::Begun RunningVideo::begin(FlowHost &host, RecordingWindows &windows, const SelectedRegion &region,
                                            const RecordingOptions &options)
{
    const auto folder = VideoRecordingFolder::create(
        options.outputFormat, {region.source, region.selection.screen.displayID, region.selection.rect});
    if (folder)
        return std::make_unique<RunningVideo>(host, windows, *folder, region, options);
    RuntimeLogger::log(QStringLiteral("Video recording folder failed error=") + folder.error().text());
    return tl::unexpected(L10nKey::errorVideoExportFailed);
}

RunningVideo::RunningVideo(FlowHost &host, RecordingWindows &windows, const VideoRecordingFolder &folder,
                           const SelectedRegion &region, const RecordingOptions &options)
    : RunningRecording(host)
    , m_windows(windows)
    , m_folder(folder)
    , m_recorder({region.selection.rect, options}, folder.moviePath())
{
    showPanels(region, false);
    setState(AppViewState::recordingGif);
    host.setLastMessage(text(L10nKey::menuStatusRecording));
    const auto showTime = [this](double elapsed) {
        bar().setTime(RecordingControlTimeFormatter::videoElapsed(elapsed));
    };
    showTime(0);
    connect(&m_recorder, &VideoRecorder::ticked, this, showTime);
    connect(&m_recorder, &VideoRecorder::ended, this, &RunningVideo::finish);
}

void RunningVideo::stop()
{
    disconnect(&m_recorder, &VideoRecorder::ticked, this, nullptr); // it goes on until it has a picture
    hidePanels();
    m_finishing = m_host.activities().begin(AppViewState::finalizingGif);
    m_recorder.stop();
}

void RunningVideo::cancel()
{
    RuntimeLogger::log(QStringLiteral("Video recording cancellation requested"));
    hidePanels();
    m_folder.erase();
}

void RunningVideo::finish(const VideoRecordingEnd &end)
{
    hidePanels();
    m_finishing.reset();
    if (end.hasMovie) {
        const FinishedRecording recording = finished(m_folder, m_host.preferences().exportAfterCopy);
        m_windows.open(recording);
        if (end.error)
            recording.window->showFailure(text(L10nKey::errorRecordingEndedEarly));
    } else { // its folder stays: when the disk answers again, there may be a movie in it
        m_host.activities().rest(AppViewState::exportFailure);
        m_host.showError(errorDescription(end.error.value_or(VideoRecorderError::exportFailed)));
    }
    Q_EMIT ended();
}

void RunningVideo::recover(FlowHost &host, RecordingWindows &windows)
{
    inBackground(&windows, &VideoRecordingFolder::unfinished, [&](const std::vector<VideoRecordingFolder> &left) {
        for (const VideoRecordingFolder &folder : left)
            windows.open(finished(folder, host.preferences().exportAfterCopy));
    });
}

}
