#include "Media/FrameFile.h"

#include <QDataStream>

#include <zstd.h>

#include <algorithm>
#include <functional>

namespace duzedi {

namespace {

constexpr quint32 signature = 0x525a4652;
constexpr int compression = 1; // the fastest: recording must not slow down what is recorded
constexpr int headerSize = 12;
constexpr int entrySize = 28;

struct Header {
    double time = 0;
    QRect rect;
    quint32 bytes = 0; // the highest bit for a whole picture, which needs none before it
};
constexpr quint32 wholeBit = 1U << 31;

QDataStream &operator<<(QDataStream &stream, const Header &header)
{
    return stream << header.time << qint32(header.rect.x()) << qint32(header.rect.y()) << qint32(header.rect.width())
                  << qint32(header.rect.height()) << header.bytes;
}

QDataStream &operator>>(QDataStream &stream, Header &header)
{
    qint32 x = 0, y = 0, width = 0, height = 0;
    stream >> header.time >> x >> y >> width >> height >> header.bytes;
    header.rect = {x, y, width, height};
    return stream;
}

/// Combines the rows of a rectangle with as many packed ones, one after the other.
template <typename Combine>
void forEachRow(const QImage &image, const QRect &rect, quint32 *packed, Combine combine)
{
    for (int y = rect.top(); y <= rect.bottom(); ++y, packed += rect.width())
        combine(reinterpret_cast<const quint32 *>(image.constScanLine(y)) + rect.x(), packed);
}

}

FrameFileWriter::FrameFileWriter(const QString &path, QSize size)
    : m_file(path)
    , m_last(size, QImage::Format_RGB32)
{
    m_last.fill(Qt::black);
    if (!m_file.open(QIODevice::WriteOnly | QIODevice::NewOnly | QIODevice::Unbuffered,
                     QFile::ReadOwner | QFile::WriteOwner)) {
        m_failure = FileError::last(path);
        return;
    }
    QDataStream(&m_file) << signature << qint32(size.width()) << qint32(size.height());
}

tl::expected<void, FileError> FrameFileWriter::add(const QImage &picture, const QRect &changed, double time)
{
    if (m_failure)
        return tl::unexpected(*m_failure);
    // Somebody who looks for a moment in the middle reads back to the last whole picture.
    const bool isWhole = m_file.pos() <= headerSize || m_sinceWhole > m_last.sizeInBytes() / 2;
    const QRect rect = isWhole ? m_last.rect() : changed & m_last.rect();
    if (rect.isEmpty())
        return {};
    // What stays the same becomes zero, and nearly nothing when it is compressed.
    std::vector<quint32> pixels(static_cast<std::size_t>(rect.width()) * static_cast<std::size_t>(rect.height()));
    const auto width = static_cast<std::size_t>(rect.width());
    forEachRow(picture, rect, pixels.data(),
               [=](const quint32 *row, quint32 *packed) { std::copy_n(row, width, packed); });
    if (!isWhole) {
        forEachRow(m_last, rect, pixels.data(), [=](const quint32 *row, quint32 *packed) {
            std::transform(row, row + width, packed, packed, std::bit_xor());
        });
    }
    for (int y = rect.top(); y <= rect.bottom(); ++y) {
        std::copy_n(reinterpret_cast<const quint32 *>(picture.constScanLine(y)) + rect.x(), width,
                    reinterpret_cast<quint32 *>(m_last.scanLine(y)) + rect.x());
    }

    const std::size_t size = pixels.size() * sizeof(quint32);
    m_buffer.resize(static_cast<qsizetype>(ZSTD_compressBound(size)));
    const std::size_t bytes =
        ZSTD_compress(m_buffer.data(), static_cast<std::size_t>(m_buffer.size()), pixels.data(), size, compression);
    QByteArray header;
    QDataStream stream(&header, QIODevice::WriteOnly);
    stream << Header{time, rect, quint32(bytes) | (isWhole ? wholeBit : 0)};
    const qint64 end = m_file.pos();
    if (m_file.write(header) != header.size() || m_file.write(m_buffer.constData(), qint64(bytes)) != qint64(bytes)) {
        m_failure = FileError::last(m_file.fileName());
        m_file.resize(end); // on a full disk others need the space of half a picture
        return tl::unexpected(*m_failure);
    }
    m_sinceWhole = isWhole ? 0 : m_sinceWhole + qint64(bytes);
    return {};
}

tl::expected<FrameFileReader, FileError> FrameFileReader::open(const QString &path)
{
    FrameFileReader reader;
    reader.m_file = std::make_unique<QFile>(path);
    if (!reader.m_file->open(QIODevice::ReadOnly))
        return tl::unexpected(FileError::last(path));
    QDataStream stream(reader.m_file.get());
    quint32 mark = 0;
    qint32 width = 0, height = 0;
    stream >> mark >> width >> height;
    constexpr int largest = 32767; // of a screen
    if (mark == signature && width > 0 && width <= largest && height > 0 && height <= largest)
        reader.m_size = {width, height};
    const QRect all({}, reader.m_size);
    for (qint64 offset = headerSize; !all.isEmpty() && reader.m_file->seek(offset);) {
        Header header;
        stream >> header;
        const int bytes = static_cast<int>(header.bytes & ~wholeBit);
        offset += entrySize;
        if (stream.status() != QDataStream::Ok || !all.contains(header.rect) || offset + bytes > reader.m_file->size())
            break; // the end, maybe of one that was being written
        reader.m_entries.push_back({offset, header.rect, bytes, (header.bytes & wholeBit) != 0});
        reader.m_times.push_back(header.time);
        offset += bytes;
    }
    if (reader.m_file->error() != QFileDevice::NoError)
        return tl::unexpected(FileError{path, std::make_error_code(std::errc::io_error)});
    if (reader.m_entries.empty() || !reader.m_entries.front().isWhole)
        return tl::unexpected(FileError{path, std::make_error_code(std::errc::illegal_byte_sequence)});
    return reader;
}

QImage FrameFileReader::picture(std::size_t index)
{
    if (m_index == index)
        return m_picture;
    std::size_t next = index;
    while (!m_entries[next].isWhole && m_index != next - 1)
        --next;
    if (m_picture.isNull())
        m_picture = QImage(m_size, QImage::Format_RGB32);
    m_index.reset();
    for (; next <= index; ++next) {
        if (!apply(m_entries[next]))
            return {};
    }
    m_index = index;
    return m_picture;
}

bool FrameFileReader::apply(const Entry &entry)
{
    std::vector<quint32> pixels(static_cast<std::size_t>(entry.rect.width())
                                * static_cast<std::size_t>(entry.rect.height()));
    const std::size_t size = pixels.size() * sizeof(quint32);
    if (!m_file->seek(entry.offset))
        return false;
    const QByteArray data = m_file->read(entry.bytes);
    if (ZSTD_decompress(pixels.data(), size, data.constData(), static_cast<std::size_t>(data.size())) != size)
        return false;
    const quint32 *packed = pixels.data();
    for (int y = entry.rect.top(); y <= entry.rect.bottom(); ++y, packed += entry.rect.width()) {
        auto *row = reinterpret_cast<quint32 *>(m_picture.scanLine(y)) + entry.rect.x();
        if (entry.isWhole)
            std::copy_n(packed, entry.rect.width(), row);
        else
            std::transform(row, row + entry.rect.width(), packed, row, std::bit_xor());
    }
    return true;
}

}
