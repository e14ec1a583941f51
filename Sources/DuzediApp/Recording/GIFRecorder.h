#pragma once

#include "Recording/GIFMouseMarks.h"
#include "Recording/RegionStream.h"
#include "Storage/FileError.h"

#include <QElapsedTimer>
#include <QObject>
#include <QTimer>

#include <memory>

#include <tl/expected.hpp>

namespace duzedi {

enum class GIFRecorderError { noFrames, exportFailed };
[[nodiscard]] QString errorDescription(GIFRecorderError error);

/// Records a region of the screen into a file of pictures, from the constructor on. Main thread.
class GIFRecorder : public QObject {
    Q_OBJECT

public:
    struct Session {
        Rect rect; // global points, on one screen
        int fps = 15;
        double maxDuration = 60; // seconds
        GIFMouseOverlayOptions mouseOverlayOptions;
        int maxFramePixelDimension = 1280;
    };
    /// `path`: of a new file, for `FrameFileReader`.
    GIFRecorder(const Session &session, const QString &path);
    /// Ends the recording where it is.
    ~GIFRecorder() override;

    void pause();
    void resume();
    [[nodiscard]] bool isPaused() const { return !m_stream.isRunning(); }
    /// Seconds without the pauses.
    [[nodiscard]] double recordingElapsedTime() const;

    /// Ends the recording; all its pictures are in the file then.
    [[nodiscard]] tl::expected<void, GIFRecorderError> finish();

Q_SIGNALS:
    void ticked(double elapsed);
    /// The time is up, the disk is full, or the screen has gone: finish it now. What was recorded is worth keeping.
    void mustEnd(bool hasFailed);

private:
    class Pictures;

    void tick();

    Session m_session;
    QTimer m_timer;
    QElapsedTimer m_sinceResumed;
    double m_accumulatedDuration = 0;
    MouseTrackingService m_mouse;
    std::shared_ptr<Pictures> m_pictures;
    RegionStream m_stream; // not while paused
};

}
