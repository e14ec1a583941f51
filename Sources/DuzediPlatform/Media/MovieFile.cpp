#include "Media/MovieFile.h"

#include <QFile>

namespace duzedi {

MovieFile::MovieFile(QString path, bool isQuickTime)
    : m_path(std::move(path))
{
    fail(avformat_alloc_output_context2(&m_file, nullptr, isQuickTime ? "mov" : "mp4", nullptr));
    if (!m_file)
        return;
    m_file->flush_packets = 1;
    m_file->max_interleave_delta = AV_TIME_BASE; // a still screen or silence doesn't hold the other one up
    fail(avio_open(&m_file->pb, ("file:" + QFile::encodeName(m_path)).constData(), AVIO_FLAG_WRITE));
}

MovieFile::~MovieFile()
{
    if (m_file) {
        avio_closep(&m_file->pb);
        avformat_free_context(m_file);
    }
}

int MovieFile::addStream(const AVCodecContext &encoder)
{
    if (failure())
        return 0;
    AVStream *stream = avformat_new_stream(m_file, nullptr);
    if (!stream) {
        fail(AVERROR(ENOMEM));
        return 0;
    }
    fail(avcodec_parameters_from_context(stream->codecpar, &encoder));
    stream->time_base = encoder.time_base;
    stream->avg_frame_rate = encoder.framerate;
    return stream->index;
}

void MovieFile::begin()
{
    if (failure())
        return;
    AVDictionary *options = nullptr;
    av_dict_set(&options, "movflags", "frag_keyframe+delay_moov+default_base_moof", 0);
    av_dict_set(&options, "frag_duration", "500000", 0); // microseconds: about what a killed recording loses
    fail(avformat_write_header(m_file, &options));
    av_dict_free(&options);
    m_hasBegun = !failure();
}

void MovieFile::write(AVPacket &packet, int stream, AVRational timeBase)
{
    const std::lock_guard lock(m_mutex);
    if (m_failure || !m_hasBegun)
        return;
    packet.stream_index = stream;
    av_packet_rescale_ts(&packet, timeBase, m_file->streams[stream]->time_base);
    if (const int result = av_interleaved_write_frame(m_file, &packet); result < 0)
        m_failure = ffmpeg::error(m_path, result);
}

void MovieFile::end()
{
    const std::lock_guard lock(m_mutex);
    if (!std::exchange(m_hasBegun, false))
        return;
    const int trailer = av_write_trailer(m_file); // also frees what it holds
    const int closed = avio_closep(&m_file->pb);
    if (const int result = trailer < 0 ? trailer : closed; result < 0 && !m_failure)
        m_failure = ffmpeg::error(m_path, result);
}

void MovieFile::fail(int result)
{
    const std::lock_guard lock(m_mutex);
    if (result < 0 && !m_failure)
        m_failure = ffmpeg::error(m_path, result);
}

std::optional<FileError> MovieFile::failure() const
{
    const std::lock_guard lock(m_mutex);
    return m_failure;
}

}
