#include "Media/FFmpeg.h"

#include <QFileInfo>

#include <new>

namespace duzedi::ffmpeg {

namespace {

// It reports every file's statistics on the terminal; what goes wrong is returned.
[[maybe_unused]] const bool isSilent = (av_log_set_level(AV_LOG_QUIET), true);

class Category : public std::error_category {
public:
    [[nodiscard]] const char *name() const noexcept override { return "ffmpeg"; }
    [[nodiscard]] std::string message(int value) const override
    {
        char text[AV_ERROR_MAX_STRING_SIZE]{};
        av_strerror(value, text, sizeof text);
        return text;
    }
};

}

Input open(const QString &path, int &result)
{
    const QFileInfo info(path);
    if (!info.isFile()) { // a pipe or device would block or never end
        result = info.exists() ? AVERROR_INVALIDDATA : AVERROR(ENOENT);
        return {};
    }
    // Some other formats name further files and addresses that would be opened, too.
    static const AVInputFormat *const movie = av_find_input_format("mov");
    AVFormatContext *file = nullptr;
    result = avformat_open_input(&file, ("file:" + QFile::encodeName(path)).constData(), movie, nullptr);
    return Input(file); // null after a failure
}

FileError error(const QString &path, int result)
{
    static const Category category;
    constexpr int lastSystemError = 4095; // as the kernel counts them; FFmpeg's own lie far beyond
    if (AVUNERROR(result) > 0 && AVUNERROR(result) <= lastSystemError)
        return {path, {AVUNERROR(result), std::generic_category()}};
    return {path, {result, category}};
}

Frame newPicture(AVPixelFormat format, int width, int height)
{
    Frame frame(av_frame_alloc());
    if (!frame)
        throw std::bad_alloc();
    frame->format = format;
    frame->width = width;
    frame->height = height;
    if (av_frame_get_buffer(frame.get(), 0) < 0)
        throw std::bad_alloc();
    return frame;
}

}
