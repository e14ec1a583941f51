#include "Controller/RecordingFlow.h"

#include "Capture/WindowEnumerator.h"
#include "Capture/WindowPickerController.h"
#include "Controller/FlowHost.h"
#include "Controller/LiveRegion.h"
#include "Controller/Recordings/RunningGIF.h"
#include "Controller/Recordings/RunningVideo.h"
#include "Controller/ScreenshotEditing.h"
#include "Overlays/FocusBorderWindowController.h"
#include "Preferences/AppPreferences.h"
#include "Recording/RecordingOptionsBarView.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Windows/ProgramWindows.h"

#include <QCoreApplication>
#include <QDialog>
#include <QTimer>

#include <chrono>

namespace duzedi {

namespace {

constexpr auto timeToVanish = std::chrono::milliseconds(250);

RecordingOptions asGIF(RecordingOptions options)
{
    options.outputFormat = RecordingOutputFormat::gif;
    return options;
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
        , bar(selected.selection.rect, selected.selection.screen, options)
        , border(selected.selection.rect, [this](const Rect &rect) {
            region.selection.rect = rect;
            bar.accompany(rect);
        })
    {
        bar.setWindowFlag(Qt::WindowDoesNotAcceptFocus, false); // Return starts the recording
        bar.setAttribute(Qt::WA_ShowWithoutActivating, false);
        bar.setFocus(); // with GNOME's and Xfce's themes, Return would press the first button instead
        bar.show();
        bar.activateWindow();
    }
    ~Options() { activateWindow(windowBefore); }
};

RecordingFlow::RecordingFlow(FlowHost &host, const Services &services)
    : m_host(host)
    , m_services(services)
    , m_windows(host, services.results, services.clipboard)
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
    const AppPreferences &preferences = m_host.preferences();
    selectLiveRegion(m_host, m_services.regions, m_services.editing,
                     {.state = AppViewState::selectingGifRegion,
                      .prompt = L10nKey::overlayPromptGif,
                      .hidesDesktopIcons = preferences.autoHideDesktopIconsForGIFRegion,
                      .remembered = preferences.selectionAssistant.remembersLastSelection
                          ? preferences.lastGIFRegionSelection
                          : std::nullopt,
                      .selected = [this](const SelectedRegion &region) { chooseOptions(region); }});
}

void RecordingFlow::chooseOptions(const SelectedRegion &region)
{
    m_options = std::make_unique<Options>(region, m_host.preferences().recordingOptions);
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
            record(chosen->region, chosen->bar.options(), true);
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
                QTimer::singleShot(timeToVanish, this, [this, region] {
                    record(region, asGIF(m_host.preferences().recordingOptions), false);
                });
            },
            [this, choosing, endPicking] {
                endPicking();
                m_services.editing.showWindow();
            });
        m_picker->showWindow();
    });
}

void RecordingFlow::record(const SelectedRegion &region, const RecordingOptions &options, bool canBeDrawnOn)
{
    m_isVideo = options.outputFormat != RecordingOutputFormat::gif;
    auto begun = m_isVideo ? RunningVideo::begin(m_host, m_windows, region, options)
                           : RunningGIF::begin(m_host, m_windows, region, options, canBeDrawnOn);
    if (!begun) {
        m_services.editing.showWindow();
        m_host.showError(text(begun.error()));
        return;
    }
    m_services.editing.keepAsCard(); // the window of the finished recording takes the editor's place
    m_recording = *std::move(begun);
    RunningRecording *recording = m_recording.get();
    const auto ifItRuns = [this, recording](void (RecordingFlow::*end)()) {
        return [=, this] {
            if (m_recording.get() == recording)
                (this->*end)();
        };
    };
    connect(recording, &RunningRecording::stopWanted, this, ifItRuns(&RecordingFlow::stop), Qt::QueuedConnection);
    connect(recording, &RunningRecording::cancelWanted, this, ifItRuns(&RecordingFlow::cancel), Qt::QueuedConnection);
    connect(
        recording, &RunningRecording::ended, this,
        [this, recording] {
            if (m_recording.get() == recording)
                m_recording.reset();
            std::erase_if(m_ending, [&](const auto &ending) { return ending.get() == recording; });
        },
        Qt::QueuedConnection);
}

void RecordingFlow::stop()
{
    if (!m_recording)
        return;
    m_ending.push_back(std::move(m_recording));
    m_ending.back()->stop();
}

void RecordingFlow::cancel()
{
    m_recording->cancel();
    m_recording.reset();
}

void RecordingFlow::recoverRecordings()
{
    RunningGIF::recover(m_windows);
    RunningVideo::recover(m_host, m_windows);
}

void RecordingFlow::tearDown()
{
    m_options.reset();
    m_picker.reset();
    m_recording.reset();
    m_ending.clear();
    m_windows.closeAll();
}

}
