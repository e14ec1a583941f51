#pragma once

#include "Controller/ProgramActions.h"
#include "Controller/RegionRequests.h"
#include "Recording/GIFRecordingFolder.h"

#include <QPointer>

namespace duzedi {

class Clipboard;
class ExportResults;
class ScreenshotEditing;
class WindowPickerController;

/// Records a region or a window as a GIF, one at a time, and lets the user finish what was recorded.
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
    bool showWindows();
    /// A running recording ends; it is there again at the next start.
    void tearDown();

private:
    struct Options; // while they are chosen
    struct Recording;
    struct Editing;

    void startRegion();
    void startWindow();
    void cancelOptions();
    void chooseOptions(const SelectedRegion &region);
    void record(const SelectedRegion &region, bool withAnnotations);
    void togglePause();
    void stop();
    void cancel();
    void edit(const GIFRecordingFolder &folder, const GIFRecordingDraft &draft);
    void exportGIF(Editing &editing, const GIFPostProcessingOptions &options);
    void close(Editing &editing);

    FlowHost &m_host;
    Services m_services;
    std::unique_ptr<Options> m_options;
    std::unique_ptr<WindowPickerController> m_picker;
    std::unique_ptr<Recording> m_recording;
    std::vector<std::unique_ptr<Editing>> m_editing;
};

}
