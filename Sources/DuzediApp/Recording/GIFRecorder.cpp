#include "Recording/GIFRecorder.h"

#include "Imaging/ScaledPicture.h"
#include "Media/FrameFile.h"
#include "Recording/GIFFrameTiming.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QPainter>
#include <QThreadPool>

#include <atomic>
#include <mutex>

namespace duzedi {

namespace {

QSize pictureSize(QSize region, int maxPixelDimension)
{
    const auto size = GIFPerformancePolicy::constrainedPixelSize(region.width(), region.height(), maxPixelDimension);
    return {size.width, size.height};
}

}

QString errorDescription(GIFRecorderError error)
{
    return text(error == GIFRecorderError::noFrames ? L10nKey::errorGifNoFrames : L10nKey::errorGifExportFailed);
}

/// The region as it is on the screen, and its way into the file: changes arrive on the stream's thread, and a thread of
/// its own writes.
class GIFRecorder::Pictures {
public:
    Pictures(const Session &session, const QRect &region, const QString &path)
        : m_region(region)
        , m_screen(region.size(), QImage::Format_RGB32)
        , m_size(pictureSize(region.size(), session.maxFramePixelDimension))
        , m_marks(session.rect, m_size, session.mouseOverlayOptions)
        , m_file(path, m_size)
    {
        m_screen.fill(Qt::black);
        m_writing.setMaxThreadCount(1);
    }

    [[nodiscard]] const QRect &region() const { return m_region; }
    [[nodiscard]] bool hasFailed() const { return m_hasFailed; }
    [[nodiscard]] bool isEmpty() const { return m_isEmpty; }

    void update(const Frame &frame)
    {
        const std::lock_guard lock(m_mutex);
        QPainter painter(&m_screen);
        painter.setCompositionMode(QPainter::CompositionMode_Source);
        painter.drawImage(frame.corner, frame.picture);
        m_changed |= QRect(frame.corner, frame.picture.size());
        m_hasPicture = true;
    }

    /// Writes the region as it is now, unless the picture before is still being written.
    void write(const MouseSnapshot &mouse, double time)
    {
        if (!m_isWriting.exchange(true)) {
            m_writing.start([this, mouse, time] {
                writeNow(mouse, time);
                m_isWriting = false;
            });
        }
    }

    void finish() { m_writing.waitForDone(); }

private:
    void writeNow(const MouseSnapshot &mouse, double time)
    {
        QRect changed = takeChanges();
        if (m_clean.isNull() || m_hasFailed)
            return;
        // Marks of the last picture go, others come.
        changed |= std::exchange(m_marked, {});
        QImage picture = m_clean;
        m_marked = m_marks.paint(picture, mouse, Date::now()) & picture.rect();
        changed |= m_marked;
        if (changed.isEmpty())
            return;
        if (const auto added = m_file.add(picture, changed, time); !added) {
            RuntimeLogger::log(QStringLiteral("GIF recording write failed error=") + added.error().text());
            m_hasFailed = true;
            return;
        }
        m_isEmpty = false;
    }

    /// In pixels of the written pictures.
    QRect takeChanges()
    {
        const std::lock_guard lock(m_mutex);
        const QRect changed = std::exchange(m_changed, {});
        if (changed.isEmpty() || !m_hasPicture)
            return {};
        m_clean = m_size == m_screen.size() ? m_screen.copy() : reducedTo(m_size, m_screen);
        if (m_size == m_screen.size())
            return changed;
        const double x = double(m_size.width()) / m_screen.width();
        const double y = double(m_size.height()) / m_screen.height();
        return QRectF(changed.x() * x, changed.y() * y, changed.width() * x, changed.height() * y)
                   .toAlignedRect()
                   .adjusted(-1, -1, 1, 1)
            & m_clean.rect();
    }

    const QRect m_region;
    std::mutex m_mutex; // for the next three
    QImage m_screen;
    QRect m_changed;
    bool m_hasPicture = false;

    // The writing thread's
    const QSize m_size;
    const GIFMouseMarks m_marks;
    FrameFileWriter m_file;
    QImage m_clean; // without marks
    QRect m_marked;

    std::atomic<bool> m_isWriting = false;
    std::atomic<bool> m_hasFailed = false;
    std::atomic<bool> m_isEmpty = true;
    QThreadPool m_writing; // last: it uses all of the above
};

GIFRecorder::GIFRecorder(const Session &session, const QString &path)
    : m_session(session)
    , m_pictures(std::make_shared<Pictures>(session, recordedPixels(session.rect), path))
    , m_stream({.region = m_pictures->region(), .rate = static_cast<double>(session.fps)},
               [pictures = m_pictures](const Frame &frame) { pictures->update(frame); })
{
    m_timer.setTimerType(Qt::PreciseTimer);
    m_timer.setInterval(1000 / std::max(session.fps, 1));
    connect(&m_timer, &QTimer::timeout, this, &GIFRecorder::tick);
    connect(&m_stream, &RegionStream::lost, this, [this] {
        m_timer.stop();
        Q_EMIT mustEnd(true);
    });
    resume();
}

GIFRecorder::~GIFRecorder() = default;

void GIFRecorder::pause()
{
    if (isPaused())
        return;
    m_accumulatedDuration = recordingElapsedTime();
    m_timer.stop();
    m_stream.end();
}

void GIFRecorder::resume()
{
    if (!isPaused())
        return;
    m_stream.begin();
    m_sinceResumed.start();
    m_timer.start();
}

double GIFRecorder::recordingElapsedTime() const
{
    return isPaused() ? m_accumulatedDuration
                      : m_accumulatedDuration + static_cast<double>(m_sinceResumed.nsecsElapsed()) * 1e-9;
}

tl::expected<void, GIFRecorderError> GIFRecorder::finish()
{
    pause();
    m_pictures->finish();
    m_pictures->write(m_mouse.snapshot(Date::now()), m_accumulatedDuration); // what came since the last tick
    m_pictures->finish();
    if (m_pictures->isEmpty())
        return tl::unexpected(GIFRecorderError::noFrames);
    return {};
}

void GIFRecorder::tick()
{
    const double elapsed = recordingElapsedTime();
    Q_EMIT ticked(elapsed);
    if (isPaused()) // somebody who heard of it may have ended it
        return;
    if (elapsed >= m_session.maxDuration || m_pictures->hasFailed()) {
        m_timer.stop();
        Q_EMIT mustEnd(m_pictures->hasFailed());
        return;
    }
    m_pictures->write(m_mouse.snapshot(Date::now()), elapsed);
}
}
