#pragma once

#include "Controller/ProgramActions.h"
#include "Controller/Recordings/RecordingWindows.h"
#include "Controller/RegionRequests.h"

namespace duzedi {

class RunningRecording;
class ScreenshotEditing;
class WindowPickerController;
struct RecordingOptions;

/// Records a region as a GIF or a video, or a window as a GIF, one at a time, and lets the user finish what was
/// recorded.
class RecordingFlow : public QObject {
public:
    struct Services {
        RegionRequests &regions;
        ScreenshotEditing &editing;
        ExportResults &results;
        Clipboard &clipboard;
    };
    RecordingFlow(FlowHost &host, const Services &services);
    ~RecordingFlow() override;

    [[nodiscard]] ProgramActions actions();
    /// Opens what an earlier run left unfinished.
    void recoverRecordings();
    /// Brings open windows of finished recordings to the front; false when there are none.
    bool showWindows() { return m_windows.show(); }
    /// To be called with every change of the program's state.
    void update() { m_windows.update(); }
    [[nodiscard]] bool isRecordingVideo() const { return m_recording && m_isVideo; }
    /// A running recording ends; it is there again at the next start.
    void tearDown();

private:
    struct Options; // while they are chosen

    void startRegion();
    void startWindow();
    void cancelOptions();
    void chooseOptions(const SelectedRegion &region);
    void record(const SelectedRegion &region, const RecordingOptions &options, bool canBeDrawnOn);
    void stop();
    void cancel();

    FlowHost &m_host;
    Services m_services;
    std::unique_ptr<Options> m_options;
    std::unique_ptr<WindowPickerController> m_picker;
    RecordingWindows m_windows;
    std::unique_ptr<RunningRecording> m_recording;
    bool m_isVideo = false; // what is recorded
    std::vector<std::unique_ptr<RunningRecording>> m_ending; // stopped, and not yet in their windows
};

}
