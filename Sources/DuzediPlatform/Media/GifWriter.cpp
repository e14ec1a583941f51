#include "Media/GifWriter.h"

#include "Media/GifChange.h"
#include "Threads/Jobs.h"

#include <QFile>
#include <QThreadPool>

#include <gif_lib.h>

#include <algorithm>
#include <bit>
#include <deque>
#include <tuple>

namespace duzedi {

namespace {

/// One picture's place on the screen, ready to be written.
struct GifBlock {
    QRect rect;
    GifPalette palette;
    std::vector<GifPixelType> pixels;
    int duration = 0;
};

struct PreparedPicture {
    GifChange change;
    GifPalette palette;
    GifColorMatch match;
};

PreparedPicture prepare(const QImage &picture, const QImage &before)
{
    PreparedPicture result{.change = changeOf(picture, before), .palette = {}, .match = {}};
    if (!result.change.rect.isEmpty()) {
        result.palette = paletteFor(result.change.colors);
        result.match = match(result.change.colors, result.palette);
    }
    return result;
}

}

/// The file's parts in their order. After a failure it takes no more.
class GifWriter::File {
public:
    File(const QString &path, QSize size)
        : m_file(path)
    {
        int error = 0;
        if (m_file.open(QIODevice::WriteOnly))
            m_gif = EGifOpen(&m_file, &File::write, &error);
        if (!m_gif) {
            fail();
            return;
        }
        EGifSetGifVersion(m_gif, true);
        check(EGifPutScreenDesc(m_gif, size.width(), size.height(), 8, 0, nullptr));
        constexpr GifByteType forEver[] = {1, 0, 0};
        check(EGifPutExtensionLeader(m_gif, APPLICATION_EXT_FUNC_CODE)
              && EGifPutExtensionBlock(m_gif, 11, "NETSCAPE2.0") && EGifPutExtensionBlock(m_gif, 3, forEver)
              && EGifPutExtensionTrailer(m_gif));
    }

    ~File() { std::ignore = close(); }

    void put(GifBlock &block)
    {
        if (m_error)
            return;
        const int transparent = static_cast<int>(block.palette.size());
        GraphicsControlBlock control{DISPOSE_DO_NOT, false, std::min(block.duration, 0xffff), transparent};
        GifByteType extension[4];
        EGifGCBToExtension(&control, extension);
        const int places = std::max(2, static_cast<int>(std::bit_ceil(block.palette.size() + 1)));
        const std::unique_ptr<ColorMapObject, decltype(&GifFreeMapObject)> colors(GifMakeMapObject(places, nullptr),
                                                                                  &GifFreeMapObject);
        for (std::size_t i = 0; i < block.palette.size(); ++i) {
            const auto part = [](int value) { return static_cast<GifByteType>(value); };
            const QRgb color = block.palette[i];
            colors->Colors[i] = {part(qRed(color)), part(qGreen(color)), part(qBlue(color))};
        }
        const QRect &rect = block.rect;
        check(EGifPutExtension(m_gif, GRAPHICS_EXT_FUNC_CODE, sizeof extension, extension)
              && EGifPutImageDesc(m_gif, rect.x(), rect.y(), rect.width(), rect.height(), false, colors.get())
              && EGifPutLine(m_gif, block.pixels.data(), static_cast<int>(block.pixels.size())));
    }

    [[nodiscard]] tl::expected<void, FileError> close()
    {
        if (m_gif) {
            int error = 0;
            check(EGifCloseFile(std::exchange(m_gif, nullptr), &error));
            check(m_file.flush());
            m_file.close();
        }
        if (m_error)
            return tl::unexpected(*m_error);
        return {};
    }

private:
    static int write(GifFileType *gif, const GifByteType *bytes, int count)
    {
        return static_cast<int>(
            static_cast<QFile *>(gif->UserData)->write(reinterpret_cast<const char *>(bytes), count));
    }

    void check(bool isWritten)
    {
        if (!isWritten)
            fail();
    }

    void fail()
    {
        if (!m_error)
            m_error = FileError::last(m_file.fileName());
    }

    QFile m_file;
    GifFileType *m_gif = nullptr;
    std::optional<FileError> m_error;
};

/// Turns pictures into blocks, several at a time, and hands them on in their order.
class GifWriter::Pictures {
public:
    explicit Pictures(File &file)
        : m_file(file)
    {
    }

    void add(const QImage &picture, int duration)
    {
        const QImage pixels = picture.convertToFormat(QImage::Format_RGB32);
        while (m_waiting.size() >= static_cast<std::size_t>(jobPool().maxThreadCount()))
            takeFirst();
        m_waiting.push_back({QtConcurrent::run(&jobPool(), &prepare, pixels, m_last), duration});
        m_last = pixels;
    }

    void finish()
    {
        while (!m_waiting.empty())
            takeFirst();
        putBlock();
    }

private:
    struct Waiting {
        QFuture<PreparedPicture> picture;
        int duration;
    };

    void takeFirst()
    {
        const Waiting first = std::move(m_waiting.front());
        m_waiting.pop_front();
        PreparedPicture picture = first.picture.result();
        if (picture.change.rect.isEmpty()) {
            m_block.duration += first.duration; // the same picture still
            return;
        }
        putBlock();
        keepPalette(picture);
        m_block = {.rect = picture.change.rect, .palette = picture.palette, .pixels = {}, .duration = first.duration};
        const auto unchanged = static_cast<GifPixelType>(picture.palette.size());
        m_block.pixels.resize(picture.change.pixels.size());
        std::transform(
            picture.change.pixels.begin(), picture.change.pixels.end(), m_block.pixels.begin(),
            [&](unsigned color) { return color == GifChange::unchanged ? unchanged : picture.match.places[color]; });
    }

    /// Another palette for each picture lets smooth surfaces flicker. So the last one stays while it does nearly as
    /// well.
    void keepPalette(PreparedPicture &picture)
    {
        if (picture.match.error == 0)
            return;
        if (!m_palette.empty()) {
            GifColorMatch kept = match(picture.change.colors, m_palette);
            constexpr double invisible = 2;
            if (kept.error <= std::max(invisible, 1.2 * picture.match.error)) {
                picture.palette = m_palette;
                picture.match = std::move(kept);
            }
        }
        m_palette = picture.palette;
    }

    void putBlock()
    {
        if (!m_block.rect.isEmpty())
            m_file.put(m_block);
    }

    File &m_file;
    std::deque<Waiting> m_waiting;
    QImage m_last;
    GifPalette m_palette; // the last one that had to leave colours out
    GifBlock m_block; // still on the screen
};

GifWriter::GifWriter(const QString &path, QSize size)
    : m_file(std::make_unique<File>(path, size))
    , m_pictures(std::make_unique<Pictures>(*m_file))
{
}

GifWriter::~GifWriter() = default;

void GifWriter::add(const QImage &picture, int duration)
{
    m_pictures->add(picture, duration);
}

tl::expected<void, FileError> GifWriter::finish()
{
    m_pictures->finish();
    return m_file->close();
}

}
