#include "Recording/GIFPostProcessingModel.h"

#include "Background/BackgroundSuggestions.h"
#include "Geometry/UpwardSpace.h"
#include "Recording/GIFAnnotationFrameRenderer.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace duzedi {

namespace {

constexpr double shortestRecording = 0.05; // seconds
constexpr double shortestSelection = 0.08;
constexpr double playbackStep = 1.0 / 24;

}

GIFPostProcessingModel::GIFPostProcessingModel(FrameFileReader frames, GIFRecordingDraft draft)
    : m_frames(std::move(frames))
    , m_draft(std::move(draft))
    , m_duration(std::max(m_draft.recordingDuration, shortestRecording))
    , m_endTime(m_duration)
    , m_playheadTime(m_duration / 2)
{
    m_playback.setTimerType(Qt::PreciseTimer);
    m_playback.setInterval(std::chrono::milliseconds(std::lround(1000 * playbackStep)));
    connect(&m_playback, &QTimer::timeout, this, &GIFPostProcessingModel::advancePlayback);
    makeThumbnails();
}

void GIFPostProcessingModel::setSelection(double start, double end)
{
    const double shortest = std::min(shortestSelection, m_duration);
    start = std::clamp(start, 0.0, m_duration);
    end = std::clamp(end, 0.0, m_duration);
    if (end - start < shortest) {
        if (start > m_startTime)
            end = start + shortest;
        else
            start = end - shortest;
        start = std::clamp(start, 0.0, m_duration - shortest);
        end = std::clamp(end, shortest, m_duration);
    }
    m_startTime = start;
    m_endTime = end;
    Q_EMIT selectionChanged();
}

void GIFPostProcessingModel::setPlayheadTime(double time)
{
    m_playheadTime = std::clamp(time, 0.0, m_duration);
    Q_EMIT playheadChanged();
}

void GIFPostProcessingModel::togglePlayback()
{
    if (isPlaying()) {
        stopPlayback();
        return;
    }
    if (m_playheadTime < m_startTime || m_playheadTime >= m_endTime - 0.001)
        setPlayheadTime(m_startTime);
    m_playback.start();
    Q_EMIT playbackChanged();
}

void GIFPostProcessingModel::stopPlayback()
{
    m_playback.stop();
    Q_EMIT playbackChanged();
}

void GIFPostProcessingModel::advancePlayback()
{
    setPlayheadTime(std::min(m_playheadTime + playbackStep, m_endTime));
    if (m_playheadTime >= m_endTime)
        stopPlayback();
}

QImage GIFPostProcessingModel::pictureAt(double time)
{
    const auto &times = m_frames.times();
    const auto next = std::upper_bound(times.begin(), times.end(), time);
    const auto index = static_cast<std::size_t>(std::max<std::ptrdiff_t>(next - times.begin() - 1, 0));
    const QImage picture = m_frames.picture(index);
    if (picture.isNull() || !m_draft.annotationExportPlan)
        return picture;
    return annotatedFrame(picture, *m_draft.annotationExportPlan, time);
}

QImage GIFPostProcessingModel::renderedPicture()
{
    const QImage picture = playheadPicture();
    return picture.isNull() || !m_renderContext ? picture : m_renderContext->render(picture);
}

void GIFPostProcessingModel::setBackground(const std::optional<QString> &presetID)
{
    m_background = presetID;
    m_renderContext.reset();
    if (const auto composition = backgroundComposition())
        m_renderContext.emplace(m_frames.size(), *composition);
    Q_EMIT backgroundChanged();
}

std::optional<BackgroundComposition> GIFPostProcessingModel::backgroundComposition() const
{
    if (!m_background)
        return std::nullopt;
    BackgroundComposition composition = balancedComposition({}, {.size = sizeOf(m_frames.size())});
    composition.source = {BackgroundSource::Preset{*m_background}};
    composition.shadowStrength = std::max(composition.shadowStrength, 76.0);
    composition.windowShadowMode = WindowShadowMode::keep;
    return composition;
}

GIFPostProcessingOptions GIFPostProcessingModel::options() const
{
    return {.segments = {{.start = m_startTime, .end = m_endTime}}, .backgroundComposition = backgroundComposition()};
}

/// In the order of the file, which is the quickest to read.
void GIFPostProcessingModel::makeThumbnails()
{
    constexpr int count = 10;
    constexpr int height = 88;
    for (int i = 0; i < count; ++i) {
        const QImage picture = pictureAt(m_duration * i / count);
        if (!picture.isNull())
            m_thumbnails.push_back(picture.scaledToHeight(height, Qt::SmoothTransformation));
    }
}

}
