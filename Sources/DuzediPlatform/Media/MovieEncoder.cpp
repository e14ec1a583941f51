#include "Media/MovieEncoder.h"

namespace duzedi {

MovieEncoder::MovieEncoder(MovieFile &file, const char *name)
    : m_file(file)
    , m_encoder(avcodec_find_encoder_by_name(name))
    , m_codec(avcodec_alloc_context3(m_encoder))
    , m_packet(av_packet_alloc())
{
}

void MovieEncoder::open(const std::map<const char *, const char *> &options)
{
    if (!m_encoder)
        return m_file.fail(AVERROR(ENOSYS));
    m_codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    AVDictionary *dictionary = nullptr;
    for (const auto &[name, value] : options)
        av_dict_set(&dictionary, name, value, 0);
    const int result = avcodec_open2(m_codec.get(), m_encoder, &dictionary);
    av_dict_free(&dictionary);
    m_file.fail(result);
    m_isOpen = result >= 0;
    if (m_isOpen)
        m_stream = m_file.addStream(*m_codec);
}

void MovieEncoder::write(AVFrame &frame)
{
    encode(&frame);
}

void MovieEncoder::finish()
{
    encode(nullptr);
}

void MovieEncoder::encode(const AVFrame *frame)
{
    if (!m_isOpen)
        return;
    m_file.fail(avcodec_send_frame(m_codec.get(), frame));
    while (avcodec_receive_packet(m_codec.get(), m_packet.get()) == 0) {
        if (m_codec->codec_type == AVMEDIA_TYPE_VIDEO) // the last one keeps it, the others last until the next
            m_packet->duration = av_rescale_q(1, av_inv_q(m_codec->framerate), m_codec->time_base);
        m_file.write(*m_packet, m_stream, m_codec->time_base);
    }
}

}
