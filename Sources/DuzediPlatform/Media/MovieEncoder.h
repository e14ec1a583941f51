#pragma once

#include "Media/MovieFile.h"

#include <map>

namespace duzedi {

/// Turns one kind of frames, pictures or sound, into a stream of a movie. Belongs to one thread at a time.
class MovieEncoder {
public:
    /// With FFmpeg's name for the encoder. To be set up, then opened.
    MovieEncoder(MovieFile &file, const char *name);

    [[nodiscard]] AVCodecContext &settings() { return *m_codec; }
    void open(const std::map<const char *, const char *> &options = {});
    /// The frame's memory may be used again when this returns.
    void write(AVFrame &frame);
    /// Nothing more comes.
    void finish();

private:
    void encode(const AVFrame *frame);

    MovieFile &m_file;
    const AVCodec *m_encoder;
    ffmpeg::Codec m_codec;
    ffmpeg::Packet m_packet;
    int m_stream = 0;
    bool m_isOpen = false;
};

}
