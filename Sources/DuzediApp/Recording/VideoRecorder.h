#pragma once

#include "Capture/MouseTrackingService.h"
#include "Recording/RecordingOptions.h"
#include "Recording/RegionStream.h"

#include <QTimer>

namespace duzedi {

/// `requiresMacOS15`: movies can't be written on this computer. `noSound`: there is none to be recorded.
enum class VideoRecorderError { exportFailed, requiresMacOS15, noSound };
[[nodiscard]] QString errorDescription(VideoRecorderError error);

/// How a recording ended. What was recorded before a failure is worth keeping.
struct VideoRecordingEnd {
    bool hasMovie = false;
    std::optional<VideoRecorderError> error;
};

/// Records a region of the screen as a movie, from the constructor on. Main thread, which it never holds up.
class VideoRecorder : public QObject {
    Q_OBJECT

public:
    struct Session {
        Rect rect; // global points, on one screen
        RecordingOptions options; // not for a GIF
    };
    /// `path`: of a new file.
    VideoRecorder(const Session &session, const QString &path);
    /// Without having ended it closes the movie in the background; nobody hears of it.
    ~VideoRecorder() override;

    /// Seconds of the movie.
    [[nodiscard]] double recordingElapsedTime() const;
    void stop();

Q_SIGNALS:
    void ticked(double elapsed);
    /// Once, a moment after `stop` or a failure. When the disk hangs there is an error and no movie, though the file
    /// may hold one later: erase only what the user drops.
    void ended(const duzedi::VideoRecordingEnd &end);

private:
    class Movie;
    enum class Phase { starting, recording, ending, ended };

    void tick();
    void end(std::optional<VideoRecorderError> error);
    void report();

    std::shared_ptr<Movie> m_movie;
    RegionStream m_stream;
    QTimer m_timer;
    QTimer m_patience; // with the disk and the sound server
    std::unique_ptr<MouseTrackingService> m_mouse; // only where clicks are shown
    Phase m_phase = Phase::starting;
    bool m_mustStop = false; // as soon as there is a picture
    double m_nextTick = 0;
    VideoRecordingEnd m_end{.hasMovie = false, .error = VideoRecorderError::exportFailed}; // as far as it is known
};

}
