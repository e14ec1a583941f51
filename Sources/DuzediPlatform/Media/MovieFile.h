#pragma once

#include "Media/FFmpeg.h"

#include <mutex>
#include <optional>

namespace duzedi {

/// A movie that is being written in small parts: what is on the disk can be played at any time. From any thread; after
/// the first failure it takes no more.
class MovieFile {
public:
    MovieFile(QString path, bool isQuickTime);
    ~MovieFile();
    MovieFile(const MovieFile &) = delete;
    MovieFile &operator=(const MovieFile &) = delete;

    /// All of them before `begin`.
    [[nodiscard]] int addStream(const AVCodecContext &encoder);
    void begin();
    /// Takes the packet's content. Its times are counted in `timeBase`.
    void write(AVPacket &packet, int stream, AVRational timeBase);
    void end();

    void fail(int result);
    [[nodiscard]] std::optional<FileError> failure() const;

private:
    QString m_path;
    AVFormatContext *m_file = nullptr;
    bool m_hasBegun = false;
    mutable std::mutex m_mutex;
    std::optional<FileError> m_failure;
};

}
