#pragma once

#include "Controller/Recordings/RunningRecording.h"
#include "Recording/VideoRecorder.h"
#include "Recording/VideoRecordingFolder.h"

namespace duzedi {

class RecordingWindows;

/// Records a region as a movie.
class RunningVideo : public RunningRecording {
public:
    [[nodiscard]] static Begun begin(FlowHost &host, RecordingWindows &windows, const SelectedRegion &region,
                                     const RecordingOptions &options);
    RunningVideo(FlowHost &host, RecordingWindows &windows, const VideoRecordingFolder &folder,
                 const SelectedRegion &region, const RecordingOptions &options);

    void stop() override;
    void cancel() override;

    /// What earlier runs have left opens in its windows.
    static void recover(FlowHost &host, RecordingWindows &windows);

private:
    void finish(const VideoRecordingEnd &end);

    RecordingWindows &m_windows;
    VideoRecordingFolder m_folder;
    Activity m_finishing; // a long movie takes a moment
    VideoRecorder m_recorder;
};

}
