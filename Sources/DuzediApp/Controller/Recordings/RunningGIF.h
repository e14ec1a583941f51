#pragma once

#include "Controller/Recordings/RunningRecording.h"
#include "Recording/GIFRecorder.h"
#include "Recording/GIFRecordingFolder.h"

namespace duzedi {

class GIFAnnotationCanvasView;
class GIFAnnotationPrototypeSession;
class RecordingWindows;
struct RecordingOptions;

/// Records a region as a GIF, on which the user can draw meanwhile.
class RunningGIF : public RunningRecording {
public:
    [[nodiscard]] static Begun begin(FlowHost &host, RecordingWindows &windows, const SelectedRegion &region,
                                     const RecordingOptions &options, bool withAnnotations);
    RunningGIF(FlowHost &host, RecordingWindows &windows, const GIFRecordingFolder &folder,
               const SelectedRegion &region, const RecordingOptions &options, bool withAnnotations);
    ~RunningGIF() override;

    void stop() override;
    void cancel() override;

    /// What earlier runs have left opens in its windows.
    static void recover(RecordingWindows &windows);

private:
    void togglePause();
    [[nodiscard]] tl::expected<void, GIFRecorderError> finish();
    void save();

    RecordingWindows &m_windows;
    GIFRecordingFolder m_folder;
    GIFRecordingDraft m_draft;
    GIFRecorder m_recorder;
    std::unique_ptr<GIFAnnotationPrototypeSession> m_annotations; // null where nobody draws
    std::unique_ptr<GIFAnnotationCanvasView> m_canvas;
    bool m_hasFailed = false;
    bool m_hasEnded = false;
};

}
