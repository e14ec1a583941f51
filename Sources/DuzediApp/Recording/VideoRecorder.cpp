#include "Recording/VideoRecorder.h"

#include "Media/MovieReader.h"
#include "Media/MovieWriter.h"
#include "Media/SystemSound.h"
#include "Recording/VideoClicks.h"
#include "Recording/VideoRecorderConfiguration.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QThreadPool>

#include <atomic>
#include <mutex>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr std::chrono::milliseconds tickInterval = 250ms;

/// Movies have even sizes. One pixel less is better than a blurred picture.
QRect evenRegion(QRect pixels)
{
    if (pixels.width() > 1)
        pixels.setWidth(pixels.width() & ~1);
    if (pixels.height() > 1)
        pixels.setHeight(pixels.height() & ~1);
    return pixels;
}

MovieFormat formatOf(QSize source, const RecordingOptions &options)
{
    const auto configuration =
        VideoRecorderConfiguration::make({static_cast<double>(source.width()), static_cast<double>(source.height())},
                                         options.quality, options.outputFormat);
    const VideoRecorderConfiguration chosen = configuration.value_or(VideoRecorderConfiguration{});
    return {.source = source,
            .size = {chosen.pixelWidth, chosen.pixelHeight},
            .rate = chosen.framesPerSecond,
            .hasSound = options.audioMode == RecordingAudioMode::system,
            .isQuickTime = chosen.isMOV};
}

VideoRecorderError errorOf(const FileError &failure)
{
    RuntimeLogger::log(QStringLiteral("Video recording output failed error=") + failure.text());
    return failure.code == std::errc::function_not_supported ? VideoRecorderError::requiresMacOS15
                                                             : VideoRecorderError::exportFailed;
}

}

QString errorDescription(VideoRecorderError error)
{
    switch (error) {
    case VideoRecorderError::exportFailed:
        break;
    case VideoRecorderError::requiresMacOS15:
        return text(L10nKey::errorVideoRecordingRequiresMacOS15);
    case VideoRecorderError::noSound:
        return text(L10nKey::errorVideoNoSound);
    }
    return text(L10nKey::errorVideoExportFailed);
}

/// What happens beside the main thread: pictures arrive on the stream's thread, sound on its own, and a thread writes
/// the picture again where only time goes on.
class VideoRecorder::Movie {
public:
    Movie(const Session &session, const QString &path)
        : m_rect(session.rect)
        , m_path(path)
        , m_region(evenRegion(recordedPixels(session.rect)))
        , m_format(formatOf(m_region.size(), session.options))
    {
        m_refreshing.setMaxThreadCount(1);
    }

    [[nodiscard]] const QRect &region() const { return m_region; }
    [[nodiscard]] int rate() const { return m_format.rate; }

    /// Waits for the disk and the sound server.
    [[nodiscard]] std::optional<VideoRecorderError> open()
    {
        m_writer.emplace(m_path, m_format);
        if (const auto failure = m_writer->failure())
            return errorOf(*failure);
        m_begin = Clock::now();
        if (m_format.hasSound) {
            m_sound = SystemSound::listen([this](std::span<const float> samples, Clock::time_point time) {
                m_writer->writeSound(samples, secondsAt(time));
            });
            if (!m_sound)
                return VideoRecorderError::noSound;
        }
        return std::nullopt;
    }

    [[nodiscard]] std::optional<FileError> failure() const { return m_writer->failure(); }

    void update(const Frame &frame)
    {
        const std::lock_guard lock(m_mutex);
        m_writer->update(frame.picture, frame.corner);
        if (frame.isLast)
            write(frame.time);
    }

    /// Has rings grow and fade on a still screen, and the file go on, unless the last picture is still being written.
    void refresh(const std::vector<ClickRipple> &clicks)
    {
        if (m_isRefreshing.exchange(true))
            return;
        m_refreshing.start([this, clicks] {
            const std::lock_guard lock(m_mutex);
            m_clicks = clicks;
            const Clock::time_point now = Clock::now();
            const bool changes = !clicks.empty() || m_showsClicks;
            const auto pause = changes ? std::chrono::milliseconds(750 / rate()) : tickInterval;
            if (m_last && now - *m_last >= pause)
                write(now);
            m_isRefreshing = false;
        });
    }

    [[nodiscard]] bool hasPicture() const { return m_hasPicture; }
    [[nodiscard]] double now() const { return secondsAt(Clock::now()); }

    /// When no more frames come. `duration`: in seconds.
    [[nodiscard]] VideoRecordingEnd close(double duration)
    {
        m_refreshing.waitForDone();
        m_sound.reset();
        if (const auto finished = m_writer->finish(duration); !finished)
            return {.hasMovie = firstMoviePicture(m_path, {16, 16}).has_value(), .error = errorOf(finished.error())};
        RuntimeLogger::log(QStringLiteral("Video recording output verified url=%1 bytes=%2")
                               .arg(m_path)
                               .arg(QFileInfo(m_path).size()));
        return {.hasMovie = true, .error = std::nullopt};
    }

    void makeOrdinary() const
    {
        if (const auto made = makeOrdinaryMovie(m_path); !made) // it can be played nevertheless
            RuntimeLogger::log(QStringLiteral("Video recording stays in parts error=") + made.error().text());
    }

private:
    using Clock = std::chrono::steady_clock;

    [[nodiscard]] double secondsAt(Clock::time_point time) const
    {
        return std::chrono::duration<double>(time - m_begin).count();
    }

    void write(Clock::time_point time)
    {
        const auto paints = paintsOfClicks(m_clicks, m_rect, m_format.size, Date::now());
        m_writer->writePicture(secondsAt(time), paints);
        m_showsClicks = !paints.empty();
        m_last = time;
        m_hasPicture = true;
    }

    const Rect m_rect;
    const QString m_path;
    const QRect m_region; // pixels of the root window
    const MovieFormat m_format;
    Clock::time_point m_begin;

    std::mutex m_mutex; // for the pictures
    std::optional<MovieWriter> m_writer;
    std::vector<ClickRipple> m_clicks;
    bool m_showsClicks = false; // the last picture
    std::optional<Clock::time_point> m_last;

    std::unique_ptr<SystemSound> m_sound;
    std::atomic<bool> m_hasPicture = false;
    std::atomic<bool> m_isRefreshing = false;
    QThreadPool m_refreshing; // last: it uses all of the above
};

VideoRecorder::VideoRecorder(const Session &session, const QString &path)
    : m_movie(std::make_shared<Movie>(session, path))
    , m_stream({.region = m_movie->region(),
                .rate = static_cast<double>(m_movie->rate()),
                .showsPointer = session.options.showsCursor,
                .onlyColors = true},
               [movie = m_movie](const Frame &frame) { movie->update(frame); })
{
    const RecordingOptions &options = session.options;
    RuntimeLogger::log(QStringLiteral("Video recording start requested rect=%1 format=%2 quality=%3 audio=%4")
                           .arg(logText(session.rect), rawValue(options.outputFormat), rawValue(options.quality),
                                rawValue(options.audioMode)));
    if (options.showsClickEffects)
        m_mouse = std::make_unique<MouseTrackingService>();
    m_timer.setTimerType(Qt::PreciseTimer);
    m_timer.setInterval(m_mouse ? std::chrono::milliseconds(1000 / m_movie->rate()) : tickInterval);
    connect(&m_timer, &QTimer::timeout, this, &VideoRecorder::tick);
    connect(&m_stream, &RegionStream::lost, this, [this] { end(VideoRecorderError::exportFailed); });
    m_patience.setSingleShot(true);
    m_patience.setInterval(20s);
    connect(&m_patience, &QTimer::timeout, this, [this] {
        RuntimeLogger::log(QStringLiteral("Video recording output finish timed out"));
        report();
    });
    m_patience.start();
    inBackground(
        this, [movie = m_movie] { return movie->open(); },
        [this](std::optional<VideoRecorderError> error) {
            if (m_phase != Phase::starting) // too late: it has been given up
                return;
            m_patience.stop();
            if (error) {
                m_end.error = error;
                return report();
            }
            m_phase = Phase::recording;
            m_stream.begin();
            m_timer.start();
        });
}

VideoRecorder::~VideoRecorder()
{
    if (m_phase == Phase::recording) {
        inBackground(
            QCoreApplication::instance(),
            [movie = m_movie, stream = m_stream.end(), duration = m_movie->now()]() mutable {
                stream.reset();
                return movie->close(duration);
            },
            [](const auto &) {});
    }
}

double VideoRecorder::recordingElapsedTime() const
{
    return m_phase == Phase::starting ? 0 : m_movie->now();
}

void VideoRecorder::stop()
{
    RuntimeLogger::log(QStringLiteral("Video recording stop requested"));
    m_mustStop = true;
    if (m_phase == Phase::recording)
        tick();
}

void VideoRecorder::tick()
{
    if (m_movie->failure())
        return end(VideoRecorderError::exportFailed);
    if (m_mustStop && m_movie->hasPicture())
        return end(std::nullopt);
    m_movie->refresh(m_mouse ? m_mouse->snapshot(Date::now()).ripples : std::vector<ClickRipple>());
    if (const double elapsed = recordingElapsedTime(); elapsed >= m_nextTick) {
        m_nextTick = elapsed + std::chrono::duration<double>(tickInterval).count();
        Q_EMIT ticked(elapsed);
    }
}

void VideoRecorder::end(std::optional<VideoRecorderError> error)
{
    m_phase = Phase::ending;
    m_timer.stop();
    m_mouse.reset();
    m_patience.start();
    inBackground(
        this,
        [movie = m_movie, stream = m_stream.end(), duration = m_movie->now()]() mutable {
            stream.reset();
            return movie->close(duration);
        },
        [this, error](const VideoRecordingEnd &closed) {
            m_end = {.hasMovie = closed.hasMovie, .error = error ? error : closed.error};
            if (!m_end.hasMovie)
                return report();
            inBackground(
                this,
                [movie = m_movie] {
                    movie->makeOrdinary();
                    return true;
                },
                [this](bool) { report(); });
        });
}

void VideoRecorder::report()
{
    m_patience.stop();
    if (std::exchange(m_phase, Phase::ended) != Phase::ended)
        Q_EMIT ended(m_end);
}

}
