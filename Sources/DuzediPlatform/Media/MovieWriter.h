#pragma once

#include "Storage/FileError.h"

#include <QImage>

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include <tl/expected.hpp>

namespace duzedi {

struct MovieFormat {
    QSize source; // pixels of what is recorded
    QSize size; // pixels of the movie, even numbers
    int rate = 30; // the most pictures in a second
    bool hasSound = false;
    bool isQuickTime = false; // else MPEG-4
};

/// Something drawn over a part of one picture only.
struct MoviePaint {
    QRect pixels; // of the movie
    std::function<void(QImage &)> paint; // gets that part, RGB32
};

/// Writes a movie while it happens: H.264, and AAC where it has sound. Pictures lie at their real times, so that
/// nothing is written while nothing changes. What is on the disk can be played at any time. Pictures come from one
/// thread at a time, and sound from one, which may be another. Times are seconds.
class MovieWriter {
public:
    static constexpr int soundRate = 48000; // stereo, one channel after the other in each sample

    MovieWriter(const QString &path, const MovieFormat &format);
    ~MovieWriter();
    MovieWriter(const MovieWriter &) = delete;
    MovieWriter &operator=(const MovieWriter &) = delete;

    /// What has changed, RGB32. `corner`: its place in the source, even numbers.
    void update(const QImage &picture, QPoint corner);
    /// Writes the source as it is now. The first picture counts from the beginning.
    void writePicture(double time, const std::vector<MoviePaint> &paints = {});
    /// `time` of the first sample. Gaps become silence, and a sound card whose clock goes wrong is corrected.
    void writeSound(std::span<const float> samples, double time);

    /// The first one since the beginning. It takes no more then.
    [[nodiscard]] std::optional<FileError> failure() const;
    /// Closes the file after so many seconds. Fails also without any picture.
    [[nodiscard]] tl::expected<void, FileError> finish(double duration);

private:
    class Pictures;
    class Sound;
    class Parts;
    std::unique_ptr<Parts> m_parts;
};

}
