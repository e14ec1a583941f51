#pragma once

#include "Storage/FileError.h"

#include <memory>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

/// What FFmpeg gives, freed by itself, and its errors as those of files.
namespace duzedi::ffmpeg {

struct Free {
    void operator()(AVFrame *frame) const { av_frame_free(&frame); }
    void operator()(AVPacket *packet) const { av_packet_free(&packet); }
    void operator()(AVCodecContext *codec) const { avcodec_free_context(&codec); }
};
using Frame = std::unique_ptr<AVFrame, Free>;
using Packet = std::unique_ptr<AVPacket, Free>;
using Codec = std::unique_ptr<AVCodecContext, Free>;

/// A file that is read; closed with it.
struct CloseInput {
    void operator()(AVFormatContext *file) const { avformat_close_input(&file); }
};
using Input = std::unique_ptr<AVFormatContext, CloseInput>;

/// Null after an error, which then lies in `result`.
[[nodiscard]] Input open(const QString &path, int &result);
[[nodiscard]] FileError error(const QString &path, int result);
/// With memory for its picture.
[[nodiscard]] Frame newPicture(AVPixelFormat format, int width, int height);

}
