#include "Media/MovieWriter.h"

#include "Media/MovieEncoder.h"
#include "Media/SoundAlignment.h"

#include <libyuv.h>

#include <cmath>

namespace duzedi {

namespace {

constexpr int ticks = 60000; // a second: pictures lie at their real times

/// The planes from a pixel on; both of its numbers are even.
struct Planes {
    std::uint8_t *y;
    std::uint8_t *u;
    std::uint8_t *v;

    Planes(const AVFrame &frame, QPoint corner)
        : y(frame.data[0] + corner.y() * frame.linesize[0] + corner.x())
        , u(frame.data[1] + corner.y() / 2 * frame.linesize[1] + corner.x() / 2)
        , v(frame.data[2] + corner.y() / 2 * frame.linesize[2] + corner.x() / 2)
    {
    }
};

void draw(const QImage &picture, AVFrame &frame, QPoint corner)
{
    const Planes to(frame, corner);
    libyuv::ARGBToI420(picture.constBits(), static_cast<int>(picture.bytesPerLine()), to.y, frame.linesize[0], to.u,
                       frame.linesize[1], to.v, frame.linesize[2], picture.width(), picture.height());
}

QImage read(const AVFrame &frame, const QRect &pixels)
{
    QImage picture(pixels.size(), QImage::Format_RGB32);
    const Planes from(frame, pixels.topLeft());
    libyuv::I420ToARGB(from.y, frame.linesize[0], from.u, frame.linesize[1], from.v, frame.linesize[2], picture.bits(),
                       static_cast<int>(picture.bytesPerLine()), picture.width(), picture.height());
    return picture;
}

ffmpeg::Frame newPicture(QSize size)
{
    return ffmpeg::newPicture(AV_PIX_FMT_YUV420P, size.width(), size.height());
}

void scale(const AVFrame &from, const AVFrame &to)
{
    libyuv::I420Scale(from.data[0], from.linesize[0], from.data[1], from.linesize[1], from.data[2], from.linesize[2],
                      from.width, from.height, to.data[0], to.linesize[0], to.data[1], to.linesize[1], to.data[2],
                      to.linesize[2], to.width, to.height, libyuv::kFilterBox);
}

}

class MovieWriter::Pictures {
public:
    Pictures(MovieFile &file, const MovieFormat &format)
        : m_encoder(file, "libx264")
        , m_source(newPicture(format.source))
        , m_scaled(format.size == format.source ? nullptr : newPicture(format.size))
        , m_interval(ticks / format.rate)
    {
        draw(blank(format.source), *m_source, {});
        AVCodecContext &settings = m_encoder.settings();
        settings.width = format.size.width();
        settings.height = format.size.height();
        settings.pix_fmt = AV_PIX_FMT_YUV420P; // many players show nothing else
        settings.time_base = {1, ticks};
        settings.framerate = {format.rate, 1};
        settings.colorspace = AVCOL_SPC_SMPTE170M;
        settings.color_primaries = AVCOL_PRI_BT709;
        settings.color_trc = AVCOL_TRC_BT709;
        settings.color_range = AVCOL_RANGE_MPEG;
        settings.gop_size = 5 * format.rate;
        settings.max_b_frames = 0; // with real times they confuse the movie's length
        settings.thread_count = 4;
        // What is on a screen moves by whole pixels: looking for parts of them finds nothing and takes long.
        // The encoder holds back as many pictures as it looks ahead: a killed recording would lose them.
        m_encoder.open({{"preset", "veryfast"}, {"crf", "20"}, {"subq", "1"}, {"rc-lookahead", "3"}});
    }

    void update(const QImage &picture, QPoint corner)
    {
        draw(picture, *m_source, corner);
        m_isScaled = false;
    }

    void write(double time, const std::vector<MoviePaint> &paints)
    {
        AVFrame &clean = current();
        if (paints.empty())
            return write(clean, time);
        const ffmpeg::Frame painted = newPicture({clean.width, clean.height});
        av_frame_copy(painted.get(), &clean);
        for (const MoviePaint &paint : paints) {
            QImage part = read(clean, paint.pixels);
            paint.paint(part);
            draw(part, *painted, paint.pixels.topLeft());
        }
        write(*painted, time);
    }

    /// The last picture once more, so that the movie is as long as the recording.
    [[nodiscard]] bool finish(double duration)
    {
        if (m_last < 0)
            return false;
        write(current(), duration - static_cast<double>(m_interval) / ticks);
        m_encoder.finish();
        return true;
    }

private:
    static QImage blank(QSize size)
    {
        QImage image(size, QImage::Format_RGB32);
        image.fill(Qt::black);
        return image;
    }

    AVFrame &current()
    {
        if (!m_scaled)
            return *m_source;
        if (!std::exchange(m_isScaled, true))
            scale(*m_source, *m_scaled);
        return *m_scaled;
    }

    void write(AVFrame &frame, double time)
    {
        constexpr std::int64_t keyInterval = 5LL * ticks; // also when few pictures come
        frame.pts = m_last < 0 ? 0 : std::max<std::int64_t>(m_last + 1, std::llround(time * ticks));
        frame.pict_type = AV_PICTURE_TYPE_NONE;
        if (m_last < 0 || frame.pts - m_lastKey >= keyInterval) {
            frame.pict_type = AV_PICTURE_TYPE_I;
            m_lastKey = frame.pts;
        }
        m_last = frame.pts;
        m_encoder.write(frame);
    }

    MovieEncoder m_encoder;
    ffmpeg::Frame m_source;
    ffmpeg::Frame m_scaled; // null where the movie is as large
    bool m_isScaled = false; // the source as it is now
    std::int64_t m_interval;
    std::int64_t m_last = -1;
    std::int64_t m_lastKey = 0;
};

class MovieWriter::Sound {
public:
    explicit Sound(MovieFile &file)
        : m_encoder(file, "aac")
        , m_frame(av_frame_alloc())
        , m_alignment(soundRate)
    {
        AVCodecContext &settings = m_encoder.settings();
        settings.sample_rate = soundRate;
        settings.sample_fmt = AV_SAMPLE_FMT_FLTP;
        av_channel_layout_default(&settings.ch_layout, 2);
        settings.bit_rate = 160000;
        settings.time_base = {1, soundRate};
        m_encoder.open();
        m_frame->nb_samples = block;
        m_frame->format = settings.sample_fmt;
        m_frame->sample_rate = soundRate;
        av_channel_layout_copy(&m_frame->ch_layout, &settings.ch_layout);
        av_frame_get_buffer(m_frame.get(), 0);
    }

    void write(std::span<const float> samples, double time)
    {
        const auto fit = m_alignment.fit(time, static_cast<std::int64_t>(samples.size() / 2));
        writeSilence(fit.silence);
        const std::span rest = samples.subspan(2 * static_cast<std::size_t>(fit.skipped));
        const auto last = static_cast<std::int64_t>(rest.size() / 2) - 1;
        for (std::int64_t i = 0; i < fit.length; ++i) {
            // Mostly the same length. Else between the two samples that are nearest.
            const double place =
                fit.length > 1 ? static_cast<double>(i * last) / static_cast<double>(fit.length - 1) : 0;
            const auto before = static_cast<std::size_t>(place);
            const auto after = std::min(before + 1, static_cast<std::size_t>(last));
            const auto share = static_cast<float>(place - static_cast<double>(before));
            add(std::lerp(rest[2 * before], rest[2 * after], share),
                std::lerp(rest[2 * before + 1], rest[2 * after + 1], share));
        }
    }

    void finish(double duration)
    {
        writeSilence(std::llround(duration * soundRate) - m_alignment.end());
        while (m_filled > 0)
            add(0, 0);
        m_encoder.finish();
    }

private:
    void writeSilence(std::int64_t count)
    {
        for (; count > 0; --count)
            add(0, 0);
    }

    void add(float left, float right)
    {
        reinterpret_cast<float *>(m_frame->data[0])[m_filled] = left;
        reinterpret_cast<float *>(m_frame->data[1])[m_filled] = right;
        if (++m_filled < block)
            return;
        m_filled = 0;
        m_frame->pts = m_written;
        m_written += block;
        m_encoder.write(*m_frame);
    }

    static constexpr int block = 1024; // as the format has it

    MovieEncoder m_encoder;
    ffmpeg::Frame m_frame;
    int m_filled = 0;
    std::int64_t m_written = 0;
    SoundAlignment m_alignment;
};

class MovieWriter::Parts {
public:
    Parts(const QString &path, const MovieFormat &format)
        : file(path, format.isQuickTime)
        , pictures(file, format)
        , sound(format.hasSound ? std::make_unique<Sound>(file) : nullptr)
    {
        file.begin();
    }

    MovieFile file;
    Pictures pictures;
    std::unique_ptr<Sound> sound;
};

MovieWriter::MovieWriter(const QString &path, const MovieFormat &format)
    : m_parts(std::make_unique<Parts>(path, format))
{
}

MovieWriter::~MovieWriter() = default;

void MovieWriter::update(const QImage &picture, QPoint corner)
{
    m_parts->pictures.update(picture, corner);
}

void MovieWriter::writePicture(double time, const std::vector<MoviePaint> &paints)
{
    m_parts->pictures.write(time, paints);
}

void MovieWriter::writeSound(std::span<const float> samples, double time)
{
    if (m_parts->sound)
        m_parts->sound->write(samples, time);
}

std::optional<FileError> MovieWriter::failure() const
{
    return m_parts->file.failure();
}

tl::expected<void, FileError> MovieWriter::finish(double duration)
{
    if (!m_parts->pictures.finish(duration))
        m_parts->file.fail(AVERROR(ENODATA));
    if (m_parts->sound)
        m_parts->sound->finish(duration);
    m_parts->file.end();
    if (const auto failure = m_parts->file.failure())
        return tl::unexpected(*failure);
    return {};
}

}
