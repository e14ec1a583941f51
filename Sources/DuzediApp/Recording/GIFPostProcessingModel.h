#pragma once

#include "Media/FrameFile.h"
#include "Recording/GIFRecordingDraft.h"
#include "Recording/GIFRenderContext.h"

#include <QObject>
#include <QTimer>

#include <optional>

namespace duzedi {

/// A recording while it is trimmed and framed: what is chosen, and which moment is in sight.
class GIFPostProcessingModel : public QObject {
    Q_OBJECT

public:
    GIFPostProcessingModel(FrameFileReader frames, GIFRecordingDraft draft);

    [[nodiscard]] double duration() const { return m_duration; }
    [[nodiscard]] double startTime() const { return m_startTime; }
    [[nodiscard]] double endTime() const { return m_endTime; }
    /// Never too short to be seen: the end that wasn't moved gives way.
    void setSelection(double start, double end);

    [[nodiscard]] double playheadTime() const { return m_playheadTime; }
    void setPlayheadTime(double time);
    [[nodiscard]] bool isPlaying() const { return m_playback.isActive(); }
    /// Plays the selection once.
    void togglePlayback();
    void stopPlayback();

    /// The id of a preset, or nothing for no background.
    [[nodiscard]] const std::optional<QString> &background() const { return m_background; }
    void setBackground(const std::optional<QString> &presetID);

    /// Without its background.
    [[nodiscard]] QImage playheadPicture() { return pictureAt(m_playheadTime); }
    /// As it will be in the GIF.
    [[nodiscard]] QImage renderedPicture();
    /// Spread evenly over the recording.
    [[nodiscard]] const std::vector<QImage> &timelineThumbnails() const { return m_thumbnails; }

    [[nodiscard]] GIFPostProcessingOptions options() const;

Q_SIGNALS:
    void selectionChanged();
    void playheadChanged();
    void playbackChanged();
    void backgroundChanged();

private:
    void advancePlayback();
    /// With its annotations.
    [[nodiscard]] QImage pictureAt(double time);
    [[nodiscard]] std::optional<BackgroundComposition> backgroundComposition() const;
    void makeThumbnails();

    FrameFileReader m_frames;
    GIFRecordingDraft m_draft;
    double m_duration;
    double m_startTime = 0;
    double m_endTime;
    double m_playheadTime;
    QTimer m_playback;
    std::vector<QImage> m_thumbnails;
    std::optional<QString> m_background;
    std::optional<GIFRenderContext> m_renderContext; // of the background
};

}
