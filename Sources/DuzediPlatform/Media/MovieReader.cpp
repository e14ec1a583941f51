#include "Media/MovieReader.h"

#include "Media/FFmpeg.h"
#include "Storage/Files.h"

#include <QFile>
#include <QTransform>

extern "C" {
#include <libavutil/display.h>
#include <libswscale/swscale.h>
}

#include <cmath>
#include <cstdio>

namespace duzedi {

namespace {

ffmpeg::Frame firstFrame(AVFormatContext &file, int stream, int &result)
{
    const AVCodec *decoder = avcodec_find_decoder(file.streams[stream]->codecpar->codec_id);
    const ffmpeg::Codec codec(avcodec_alloc_context3(decoder));
    result = avcodec_parameters_to_context(codec.get(), file.streams[stream]->codecpar);
    if (result >= 0)
        result = avcodec_open2(codec.get(), decoder, nullptr);
    const ffmpeg::Packet packet(av_packet_alloc());
    ffmpeg::Frame frame(av_frame_alloc());
    while (result >= 0) {
        result = avcodec_receive_frame(codec.get(), frame.get());
        if (result != AVERROR(EAGAIN) && result != AVERROR_INVALIDDATA) // what is damaged has no picture, the rest may
            break;
        result = 0;
        if (av_read_frame(&file, packet.get()) < 0)
            avcodec_send_packet(codec.get(), nullptr); // gives out what it still holds
        else if (packet->stream_index == stream)
            avcodec_send_packet(codec.get(), packet.get());
        av_packet_unref(packet.get());
    }
    return frame;
}

/// How often a picture is turned to the right by a quarter before it is shown.
int quarterTurns(const AVStream &stream)
{
    const std::uint8_t *matrix = av_stream_get_side_data(&stream, AV_PKT_DATA_DISPLAYMATRIX, nullptr);
    const double angle = matrix ? av_display_rotation_get(reinterpret_cast<const std::int32_t *>(matrix)) : 0;
    return std::isfinite(angle) ? static_cast<int>(std::lround(-angle / 90)) : 0;
}

QSize turned(QSize size, int quarters)
{
    return quarters % 2 == 0 ? size : size.transposed();
}

QImage pictureOf(const AVFrame &frame, QSize box)
{
    QSize size(frame.width, frame.height);
    if (box.isValid() && size.boundedTo(box) != size)
        size = size.scaled(box, Qt::KeepAspectRatio).expandedTo({1, 1});
    SwsContext *scaling =
        sws_getContext(frame.width, frame.height, static_cast<AVPixelFormat>(frame.format), size.width(), size.height(),
                       AV_PIX_FMT_BGR0, SWS_AREA, nullptr, nullptr, nullptr);
    if (!scaling)
        return {};
    const int *colors = sws_getCoefficients(frame.colorspace);
    sws_setColorspaceDetails(scaling, colors, frame.color_range == AVCOL_RANGE_JPEG, colors, 1, 0, 1 << 16, 1 << 16);
    // The scaler writes beyond the end of lines: not into a picture of ours.
    const ffmpeg::Frame scaled = ffmpeg::newPicture(AV_PIX_FMT_BGR0, size.width(), size.height());
    sws_scale(scaling, frame.data, frame.linesize, 0, frame.height, scaled->data, scaled->linesize);
    sws_freeContext(scaling);
    return QImage(scaled->data[0], size.width(), size.height(), scaled->linesize[0], QImage::Format_RGB32).copy();
}

/// A movie that is written beside another; gone with this object.
class Output {
public:
    explicit Output(QString path)
        : m_path(std::move(path))
    {
    }
    ~Output()
    {
        if (file) {
            avio_closep(&file->pb);
            avformat_free_context(file);
        }
        QFile::remove(m_path);
    }
    Output(const Output &) = delete;
    Output &operator=(const Output &) = delete;

    AVFormatContext *file = nullptr;

private:
    QString m_path;
};

int copy(AVFormatContext &from, AVFormatContext &to)
{
    if (const int result = avformat_find_stream_info(&from, nullptr); result < 0) // tells more than the beginning does
        return result;
    for (unsigned i = 0; i < from.nb_streams; ++i) {
        AVStream *stream = avformat_new_stream(&to, nullptr);
        if (!stream)
            return AVERROR(ENOMEM);
        if (const int result = avcodec_parameters_copy(stream->codecpar, from.streams[i]->codecpar); result < 0)
            return result;
        stream->time_base = from.streams[i]->time_base;
    }
    int result = avformat_write_header(&to, nullptr);
    const ffmpeg::Packet packet(av_packet_alloc());
    while (result >= 0) {
        const int read = av_read_frame(&from, packet.get());
        if (read == AVERROR_EOF && from.pb->error >= 0)
            return av_write_trailer(&to);
        if (read < 0)
            return read;
        const int stream = packet->stream_index;
        // Pictures last until the next one, the last until the end.
        if (packet->duration == 0)
            packet->duration = std::max<std::int64_t>(1, from.streams[stream]->duration - packet->dts);
        av_packet_rescale_ts(packet.get(), from.streams[stream]->time_base, to.streams[stream]->time_base);
        packet->pos = -1;
        result = av_interleaved_write_frame(&to, packet.get());
    }
    return result;
}

}

tl::expected<QImage, FileError> firstMoviePicture(const QString &path, QSize box)
{
    int result = 0;
    const ffmpeg::Input file = ffmpeg::open(path, result);
    const int stream = file ? av_find_best_stream(file.get(), AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0) : result;
    ffmpeg::Frame frame;
    if (stream >= 0)
        frame = firstFrame(*file, stream, result);
    else
        result = stream;
    if (result < 0)
        return tl::unexpected(ffmpeg::error(path, result));
    const int turns = quarterTurns(*file->streams[stream]);
    const QImage picture = pictureOf(*frame, turned(box, turns));
    if (picture.isNull())
        return tl::unexpected(ffmpeg::error(path, AVERROR(ENOMEM)));
    return turns == 0 ? picture : picture.transformed(QTransform().rotate(90.0 * turns));
}

QSize movieSize(const QString &path)
{
    int result = 0;
    const ffmpeg::Input file = ffmpeg::open(path, result);
    const int stream = file ? av_find_best_stream(file.get(), AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0) : result;
    if (stream < 0)
        return {};
    const AVStream &pictures = *file->streams[stream];
    return turned({pictures.codecpar->width, pictures.codecpar->height}, quarterTurns(pictures));
}

tl::expected<void, FileError> makeOrdinaryMovie(const QString &path)
{
    int result = 0;
    const ffmpeg::Input from = ffmpeg::open(path, result);
    if (result < 0)
        return tl::unexpected(ffmpeg::error(path, result));
    const QString newPath = path + QStringLiteral(".new");
    Output to(newPath);
    const bool isQuickTime = path.endsWith(QStringLiteral(".mov"));
    result = avformat_alloc_output_context2(&to.file, nullptr, isQuickTime ? "mov" : "mp4", nullptr);
    if (result >= 0)
        result = avio_open(&to.file->pb, ("file:" + QFile::encodeName(newPath)).constData(), AVIO_FLAG_WRITE);
    if (result >= 0)
        result = copy(*from, *to.file);
    if (to.file && to.file->pb) {
        const int closed = avio_closep(&to.file->pb);
        result = result < 0 ? result : closed;
    }
    if (result < 0)
        return tl::unexpected(ffmpeg::error(newPath, result));
    if (const auto synced = syncToDisk(newPath); !synced)
        return synced;
    if (std::rename(QFile::encodeName(newPath).constData(), QFile::encodeName(path).constData()) != 0)
        return tl::unexpected(FileError::last(path));
    return {};
}

}
