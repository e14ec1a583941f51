#include "Controller/RecordingFlow.h"

#include "Capture/WindowEnumerator.h"
#include "Capture/WindowPickerController.h"
#include "Clipboard/Clipboard.h"
#include "Controller/ExportResults.h"
#include "Controller/FlowHost.h"
#include "Controller/ScreenshotEditing.h"
#include "Exports/FileNameBuilder.h"
#include "Overlays/FocusBorderWindowController.h"
#include "Overlays/GIFControlBarView.h"
#include "Preferences/AppPreferences.h"
#include "Recording/GIFAnnotationCanvasView.h"
#include "Recording/GIFAnnotationTools.h"
#include "Recording/GIFExport.h"
#include "Recording/GIFPostProcessingWindow.h"
#include "Recording/RecordingControlTimeFormatter.h"
#include "Recording/RecordingOptionsBarView.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Storage/UnfinishedFile.h"
#include "Storage/UserFiles.h"
#include "Threads/Jobs.h"
#include "Windows/ProgramWindows.h"

#include <QCoreApplication>
#include <QDialog>
#include <QTimer>

#include <algorithm>
#include <chrono>

namespace duzedi {

namespace {

constexpr auto timeToVanish = std::chrono::milliseconds(250);

GIFRecorder::Session session(const Rect &rect, const AppPreferences &preferences)
{
    const RecordingOptions &options = preferences.recordingOptions;
    return {.rect = rect,
            .fps = std::max(1, static_cast<int>(preferences.gifFPS)),
            .maxDuration = std::max(1.0, preferences.gifMaxDuration),
            .mouseOverlayOptions = {options.showsCursor, options.showsClickEffects},
            .maxFramePixelDimension = 960 + 320 * static_cast<int>(options.quality)};
}

}

/// The region is selected, and can still be moved.
struct RecordingFlow::Options {
    Activity activity;
    SelectedRegion region;
    RecordingOptionsBarView bar;
    FocusBorderWindowController border;
    XWindow windowBefore = activeWindow(); // has the keyboard again afterwards

    Options(const SelectedRegion &selected, const RecordingOptions &options)
        : region(selected)
        , bar(selected.selection.rect, selected.selection.screen, options, false)
        , border(selected.selection.rect, [this](const Rect &rect) {
            region.selection.rect = rect;
            bar.accompany(rect);
        })
    {
        bar.setWindowFlag(Qt::WindowDoesNotAcceptFocus, false); // Return starts the recording
        bar.setAttribute(Qt::WA_ShowWithoutActivating, false);
        bar.show();
        bar.activateWindow();
    }
    ~Options() { activateWindow(windowBefore); }
};

struct RecordingFlow::Recording {
    GIFRecordingFolder folder;
    GIFRecordingDraft draft;
    Activity activity;
    std::shared_ptr<const void> hiddenIcons;
    FocusBorderWindowController border;
    GIFRecorder recorder;
    std::unique_ptr<GIFAnnotationPrototypeSession> annotations; // null for a window's recording
    std::unique_ptr<GIFAnnotationCanvasView> canvas;
    GIFControlBarView bar;

    Recording(GIFRecordingFolder recordings, const SelectedRegion &region, const GIFRecorder::Session &session,
              bool withAnnotations)
        : folder(std::move(recordings))
        , hiddenIcons(region.hiddenIcons)
        , border(session.rect)
        , recorder(session, folder.framesPath())
        , annotations(withAnnotations ? std::make_unique<GIFAnnotationPrototypeSession>(
                          [this] { return recorder.recordingElapsedTime(); })
                                      : nullptr)
        , canvas(annotations ? std::make_unique<GIFAnnotationCanvasView>(session.rect, *annotations) : nullptr)
        , bar(session.rect, region.selection.screen, true,
              annotations ? new GIFAnnotationTools(session.rect, *annotations) : nullptr)
    {
        draft.fps = session.fps;
        draft.source = region.source;
        draft.displayID = region.selection.screen.displayID;
        draft.captureFrame = session.rect;
        if (canvas)
            canvas->show();
        bar.show();
    }

    void save()
    {
        if (annotations)
            draft.annotationExportPlan = GIFAnnotationExportPlan{annotations->timeline(), draft.captureFrame->size()};
        folder.save(draft);
    }
};

struct RecordingFlow::Editing {
    GIFRecordingFolder folder;
    GIFRecordingDraft draft;
    GIFPostProcessingWindow window;

    Editing(GIFRecordingFolder recording, GIFRecordingDraft description, FrameFileReader frames)
        : folder(std::move(recording))
        , draft(std::move(description))
        , window(std::move(frames), draft)
    {
    }
};

RecordingFlow::RecordingFlow(FlowHost &host, const Services &services)
    : m_host(host)
    , m_services(services)
{
}

RecordingFlow::~RecordingFlow() = default;

ProgramActions RecordingFlow::actions()
{
    const auto startOrStop = [this](void (RecordingFlow::*start)()) {
        if (m_recording)
            stop();
        else if (m_options)
            cancelOptions();
        else if (m_host.state() == AppViewState::selectingGifRegion)
            m_services.regions.cancel();
        else
            (this->*start)();
    };
    return {
        {.start = [this] { startRegion(); },
         .shortcut = GlobalHotkeyAction::gifRegion,
         .menu = StatusBarContextMenuAction::startGIFRegion,
         .press = [startOrStop] { startOrStop(&RecordingFlow::startRegion); }},
        {.start = [this] { startWindow(); },
         .shortcut = GlobalHotkeyAction::gifWindow,
         .menu = StatusBarContextMenuAction::startGIFWindow,
         .press = [startOrStop] { startOrStop(&RecordingFlow::startWindow); }},
    };
}

void RecordingFlow::startRegion()
{
    if (m_recording || m_options)
        return;
    m_host.prepareCapture([this] {
        m_services.editing.setAside();
        const AppPreferences &preferences = m_host.preferences();
        SelectionOverlayConfiguration overlay;
        overlay.prompt = text(L10nKey::overlayPromptGif);
        overlay.smartSnapEnabled = false;
        overlay.waitForCleanSnapshotBeforeConfirm = false;
        if (preferences.selectionAssistant.remembersLastSelection)
            overlay.rememberedSelection = preferences.lastGIFRegionSelection;
        m_services.regions.begin({.state = AppViewState::selectingGifRegion,
                                  .hidesDesktopIcons = preferences.autoHideDesktopIconsForGIFRegion,
                                  .overlay = overlay,
                                  .selected = [this](const SelectedRegion &region) { chooseOptions(region); },
                                  .cancelled = [this] { m_services.editing.showWindow(); }});
    });
}

void RecordingFlow::chooseOptions(const SelectedRegion &region)
{
    SelectedRegion kept = region;
    kept.selection.overlay.reset(); // it would cover the region
    kept.selection.screenSnapshotImage = {};
    m_options = std::make_unique<Options>(kept, m_host.preferences().recordingOptions);
    m_options->activity = m_host.activities().begin(AppViewState::selectingGifRegion);
    connect(
        &m_options->bar, &RecordingOptionsBarView::startChosen, this,
        [this] {
            const std::unique_ptr<Options> chosen = std::move(m_options);
            m_host.rememberInPreferences([&](AppPreferences &preferences) {
                preferences.recordingOptions = chosen->bar.options();
                if (preferences.selectionAssistant.remembersLastSelection)
                    preferences.lastGIFRegionSelection = RememberedSelectionArea{
                        chosen->region.selection.screen.displayID, chosen->region.selection.rect.integral()};
            });
            record(chosen->region, true);
        },
        Qt::QueuedConnection);
    connect(
        &m_options->bar, &RecordingOptionsBarView::cancelChosen, this, [this] { cancelOptions(); },
        Qt::QueuedConnection);
}

void RecordingFlow::cancelOptions()
{
    m_options.reset();
    m_services.editing.showWindow();
}

void RecordingFlow::startWindow()
{
    if (m_recording || m_options || m_picker)
        return;
    m_host.prepareCapture([this] {
        const WindowEnumerator enumerator;
        const auto windows = enumerator.capturableWindows(QCoreApplication::applicationPid());
        if (windows.empty()) {
            m_host.showError(text(L10nKey::alertNoRecordableWindowMessage));
            return;
        }
        m_services.editing.setAside();
        const Activity choosing = m_host.activities().begin(AppViewState::selectingGifWindow);
        const auto endPicking = [this] { // it is in the middle of its own click
            QMetaObject::invokeMethod(
                this, [this] { m_picker.reset(); }, Qt::QueuedConnection);
        };
        m_picker = std::make_unique<WindowPickerController>(
            windows,
            [this, choosing, endPicking, enumerator](const CapturedWindowInfo &window) {
                endPicking();
                const ScreenInfo *screen = enumerator.bestScreen(window.bounds);
                const Rect rect = screen ? WindowEnumerator::captureRect(window.bounds, screen->frame) : Rect();
                if (rect.width <= 1 || rect.height <= 1) {
                    m_services.editing.showWindow();
                    m_host.showError(text(L10nKey::alertWindowScreenMissingMessage));
                    return;
                }
                SelectedRegion region;
                region.selection.rect = rect;
                region.selection.screen = *screen;
                region.source = {window.ownerName, window.title, std::nullopt};
                // When our own window goes, the one before it gets the keyboard: so this one is activated afterwards.
                m_picker->window().hide();
                activateWindow(static_cast<XWindow>(window.id)); // what covers it would be recorded
                // The desktop takes a moment for both.
                QTimer::singleShot(timeToVanish, this, [this, region] { record(region, false); });
            },
            [this, choosing, endPicking] {
                endPicking();
                m_services.editing.showWindow();
            });
        m_picker->showWindow();
    });
}

void RecordingFlow::record(const SelectedRegion &region, bool withAnnotations)
{
    const auto folder = GIFRecordingFolder::create();
    if (!folder) {
        RuntimeLogger::log(QStringLiteral("GIF recording folder failed error=") + folder.error().text());
        m_services.editing.showWindow();
        m_host.showError(text(L10nKey::errorGifExportFailed));
        return;
    }
    m_services.editing.keepAsCard(); // the window of the finished recording takes the editor's place
    const GIFRecorder::Session settings = session(region.selection.rect, m_host.preferences());
    m_recording = std::make_unique<Recording>(*folder, region, settings, withAnnotations);
    Recording &recording = *m_recording;
    recording.draft.autoCopy = m_host.preferences().exportAfterCopy;
    recording.activity = m_host.activities().begin(AppViewState::recordingGif, [this] { stop(); });
    recording.save();

    const L10nKey progress =
        withAnnotations ? L10nKey::messageRecordingProgress : L10nKey::messageRecordingWindowProgress;
    const auto showTime = [this, progress, limit = settings.maxDuration](double elapsed) {
        m_recording->bar.setTime(RecordingControlTimeFormatter::gifProgress(elapsed, limit));
        m_host.setLastMessage(
            LocalizationStore::shared().format(progress, {static_cast<int>(elapsed), static_cast<int>(limit)}));
    };
    showTime(0);
    connect(&recording.recorder, &GIFRecorder::ticked, this, showTime);
    connect(
        &recording.recorder, &GIFRecorder::mustEnd, this,
        [this](bool hasFailed) {
            stop();
            if (hasFailed)
                m_host.showError(text(L10nKey::errorGifExportFailed));
        },
        Qt::QueuedConnection);
    connect(&recording.bar, &GIFControlBarView::pauseToggled, this, &RecordingFlow::togglePause);
    connect(&recording.bar, &GIFControlBarView::stopChosen, this, &RecordingFlow::stop, Qt::QueuedConnection);
    connect(&recording.bar, &GIFControlBarView::cancelChosen, this, &RecordingFlow::cancel, Qt::QueuedConnection);
    if (recording.annotations) {
        connect(recording.annotations.get(), &GIFAnnotationPrototypeSession::annotationsChanged, this,
                [this] { m_recording->save(); });
    }
}

void RecordingFlow::togglePause()
{
    GIFRecorder &recorder = m_recording->recorder;
    const bool pauses = !recorder.isPaused();
    if (pauses)
        recorder.pause();
    else
        recorder.resume();
    m_recording->bar.setPaused(pauses);
    m_recording->activity =
        m_host.activities().begin(pauses ? AppViewState::pausedGif : AppViewState::recordingGif, [this] { stop(); });
    if (pauses)
        m_host.setLastMessage(text(L10nKey::messageGifPaused));
}

void RecordingFlow::stop()
{
    if (!m_recording)
        return;
    if (m_recording->canvas)
        m_recording->canvas->finish();
    const std::unique_ptr<Recording> ended = std::move(m_recording);
    const auto finished = ended->recorder.finish();
    m_host.setLastMessage({});
    if (!finished) {
        ended->folder.erase();
        m_host.showError(errorDescription(finished.error()));
        return;
    }
    ended->draft.recordingDuration = ended->recorder.recordingElapsedTime();
    ended->save();
    edit(ended->folder, ended->draft); // a full disk may have kept an older one, without what hides something
}

void RecordingFlow::cancel()
{
    if (!m_recording)
        return;
    const GIFRecordingFolder folder = m_recording->folder;
    m_recording.reset();
    folder.erase();
    m_host.setLastMessage({});
}

void RecordingFlow::edit(const GIFRecordingFolder &folder, const GIFRecordingDraft &draft)
{
    auto frames = FrameFileReader::open(folder.framesPath());
    if (!frames) {
        m_host.showError(errorDescription(GIFRecorderError::noFrames));
        return;
    }
    m_editing.push_back(std::make_unique<Editing>(folder, draft, *std::move(frames)));
    Editing *editing = m_editing.back().get();
    using Window = GIFPostProcessingWindow;
    connect(&editing->window, &Window::exportChosen, this,
            [this, editing](const GIFPostProcessingOptions &options) { exportGIF(*editing, options); });
    connect(
        &editing->window, &Window::cancelChosen, this,
        [this, editing] {
            const GIFRecordingFolder dropped = editing->folder;
            close(*editing);
            dropped.erase();
        },
        Qt::QueuedConnection);
    // The window manager closed it: nobody has decided against the recording.
    connect(
        &editing->window, &Window::closed, this, [this, editing] { close(*editing); }, Qt::QueuedConnection);
    editing->window.presentToFront();
}

void RecordingFlow::exportGIF(Editing &editing, const GIFPostProcessingOptions &options)
{
    Activity finalizing = m_host.activities().begin(AppViewState::finalizingGif);
    m_host.setLastMessage(text(L10nKey::messageEndingGif));
    const QPointer<GIFPostProcessingWindow> window = &editing.window;
    const auto write = [=, frames = editing.folder.framesPath(), draft = editing.draft,
                        folder = m_host.preferences().exportDirectoryPath()](
                           const std::stop_token &stop) -> tl::expected<QUrl, GIFRecorderError> {
        const auto failed = [](const FileError &error) {
            RuntimeLogger::log(QStringLiteral("GIF export draft failure error=") + error.text());
            return GIFRecorderError::exportFailed;
        };
        if (const auto made = makeFolder(folder); !made)
            return tl::unexpected(failed(made.error()));
        const auto unfinished = UnfinishedFile::create(folder);
        if (!unfinished)
            return tl::unexpected(failed(unfinished.error()));
        const auto report = [window](double progress) {
            QMetaObject::invokeMethod(
                QCoreApplication::instance(),
                [window, progress] {
                    if (window)
                        window->setExportProgress(progress);
                },
                Qt::QueuedConnection);
        };
        if (const auto written = writeGIFFile(frames, draft, options, unfinished->path(), stop, report); !written)
            return tl::unexpected(written.error());
        return FileNameBuilder::moveToFreeName(unfinished->path(), ExportKind::gif, folder, Date::now())
            .map_error(failed);
    };
    startJob(&editing.window, write,
             [this, &editing, finalizing](const tl::expected<QUrl, GIFRecorderError> &file) mutable {
                 const Activity last = std::exchange(finalizing, {}); // until there is something else to show
                 m_host.setLastMessage({});
                 if (!file) {
                     editing.window.finishExportFailure(errorDescription(file.error()));
                     editing.window.presentToFront();
                     return;
                 }
                 const GIFRecordingDraft draft = editing.draft;
                 const GIFRecordingFolder done = editing.folder;
                 close(editing);
                 done.erase();
                 if (draft.autoCopy)
                     m_services.clipboard.copyFiles({*file});
                 m_services.results.succeed({.file = {*file, ExportKind::gif, draft.source},
                                             .context = {draft.displayID, draft.captureFrame}});
             });
}

void RecordingFlow::close(Editing &editing)
{
    const auto found =
        std::find_if(m_editing.begin(), m_editing.end(), [&](const auto &open) { return open.get() == &editing; });
    if (found == m_editing.end())
        return;
    // Its own job may be reporting.
    QMetaObject::invokeMethod(
        this, [ended = std::shared_ptr<Editing>(std::move(*found))] {}, Qt::QueuedConnection);
    m_editing.erase(found);
}

void RecordingFlow::recoverRecordings()
{
    for (const GIFRecordingFolder &folder : GIFRecordingFolder::unfinished())
        edit(folder, folder.load());
}

bool RecordingFlow::showWindows()
{
    for (const auto &editing : m_editing)
        editing->window.presentToFront();
    return !m_editing.empty();
}

void RecordingFlow::tearDown()
{
    if (m_recording) {
        if (m_recording->canvas)
            m_recording->canvas->finish();
        if (m_recording->recorder.finish()) {
            m_recording->draft.recordingDuration = m_recording->recorder.recordingElapsedTime();
            m_recording->save();
        } else {
            m_recording->folder.erase();
        }
        m_recording.reset();
    }
    m_options.reset();
    m_picker.reset();
    m_editing.clear();
}

}
