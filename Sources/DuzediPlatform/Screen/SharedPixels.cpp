#include "Screen/SharedPixels.h"

#include <sys/ipc.h>
#include <sys/shm.h>
#include <xcb/shm.h>

#include <algorithm>
#include <cstring>

namespace duzedi {

namespace {

/// The server fills the next strip while this one is finished. Smaller ones cost more in waiting.
constexpr int stripBytes = 1 << 22;

/// The fourth byte of a pixel without alpha is anything; Qt copies it into images that have alpha.
void makeOpaque(uchar *data, std::size_t bytes)
{
    auto *pixel = reinterpret_cast<std::uint32_t *>(data);
    for (auto *end = pixel + bytes / sizeof(*pixel); pixel != end; ++pixel)
        *pixel |= 0xff000000u;
}

QImage::Format formatOf(int depth)
{
    switch (depth) {
    case 32:
        return QImage::Format_ARGB32_Premultiplied;
    case 30:
        return QImage::Format_RGB30;
    case 16:
        return QImage::Format_RGB16;
    default:
        return QImage::Format_RGB32;
    }
}

/// The server ends each row at a whole number of 32 bits, as Qt does.
int bytesPerRow(int width, int depth)
{
    return depth == 16 ? (width * 2 + 3) / 4 * 4 : width * 4;
}

QImage withEightBits(const QImage &image)
{
    return image.format() == QImage::Format_ARGB32_Premultiplied ? image : image.convertToFormat(QImage::Format_RGB32);
}

}

struct SharedPixels::Lease {
    std::shared_ptr<SharedPixels> owner;
    Segment segment;

    static void end(void *lease)
    {
        const std::unique_ptr<Lease> own(static_cast<Lease *>(lease));
        own->owner->giveBack(own->segment);
    }
};

SharedPixels::SharedPixels(std::shared_ptr<xcb_connection_t> connection, std::size_t spares, std::size_t bytes)
    : m_connection(std::move(connection))
    , m_spareLimit(spares)
    , m_smallestSize(bytes)
{
    const auto *extension = xcb_get_extension_data(m_connection.get(), &xcb_shm_id);
    m_shares = extension && extension->present;
}

SharedPixels::~SharedPixels()
{
    for (const Segment &spare : m_spares)
        free(spare);
}

QImage SharedPixels::read(const Source &source)
{
    const QSize size = source.pixels.size();
    if (size.isEmpty())
        return {};
    const int rowBytes = bytesPerRow(size.width(), source.depth);
    const auto segment = take(std::size_t(rowBytes) * std::size_t(size.height()));
    if (!segment)
        return withEightBits(readWithoutSharing(source));
    auto lease = std::make_unique<Lease>(Lease{shared_from_this(), *segment});
    if (!fill(source, *segment)) {
        Lease::end(lease.release());
        return {};
    }
    return withEightBits(
        {segment->data, size.width(), size.height(), rowBytes, formatOf(source.depth), &Lease::end, lease.release()});
}

bool SharedPixels::fill(const Source &source, const Segment &segment) const
{
    const QRect area = source.pixels;
    const int rowBytes = bytesPerRow(area.width(), source.depth);
    const int stripRows = std::max(1, stripBytes / rowBytes);

    // All strips are asked for at once, so that the server fills them in one go.
    std::vector<xcb_shm_get_image_cookie_t> strips;
    for (int row = 0; row < area.height(); row += stripRows) {
        const int rows = std::min(stripRows, area.height() - row);
        strips.push_back(xcb_shm_get_image(m_connection.get(), source.drawable, static_cast<std::int16_t>(area.x()),
                                           static_cast<std::int16_t>(area.y() + row),
                                           static_cast<std::uint16_t>(area.width()), static_cast<std::uint16_t>(rows),
                                           ~0u, XCB_IMAGE_FORMAT_Z_PIXMAP, segment.id,
                                           static_cast<std::uint32_t>(row) * static_cast<std::uint32_t>(rowBytes)));
    }

    bool complete = true;
    uchar *data = segment.data;
    for (const auto &strip : strips) {
        const XReply<xcb_shm_get_image_reply_t> reply(xcb_shm_get_image_reply(m_connection.get(), strip, nullptr));
        complete = complete && reply;
        if (!complete)
            continue;
        if (source.depth == 24 && !source.onlyColors)
            makeOpaque(data, reply->size);
        data += reply->size;
    }
    return complete;
}

QImage SharedPixels::readWithoutSharing(const Source &source) const
{
    const QRect area = source.pixels;
    const auto cookie =
        xcb_get_image(m_connection.get(), XCB_IMAGE_FORMAT_Z_PIXMAP, source.drawable,
                      static_cast<std::int16_t>(area.x()), static_cast<std::int16_t>(area.y()),
                      static_cast<std::uint16_t>(area.width()), static_cast<std::uint16_t>(area.height()), ~0u);
    const XReply<xcb_get_image_reply_t> reply(xcb_get_image_reply(m_connection.get(), cookie, nullptr));
    QImage image(area.size(), formatOf(source.depth));
    if (!reply || image.isNull() || xcb_get_image_data_length(reply.get()) < image.sizeInBytes())
        return {};
    std::memcpy(image.bits(), xcb_get_image_data(reply.get()), std::size_t(image.sizeInBytes()));
    if (source.depth == 24)
        makeOpaque(image.bits(), std::size_t(image.sizeInBytes()));
    return image;
}

std::optional<SharedPixels::Segment> SharedPixels::take(std::size_t size)
{
    if (!m_shares)
        return std::nullopt;
    {
        const std::lock_guard lock(m_mutex);
        if (!m_spares.empty()) {
            const Segment spare = m_spares.back();
            m_spares.pop_back();
            if (spare.size >= size)
                return spare;
            free(spare);
        }
    }
    size = std::max(size, m_smallestSize);
    const int memory = shmget(IPC_PRIVATE, size, IPC_CREAT | 0600);
    if (memory < 0)
        return std::nullopt;
    Segment segment{xcb_generate_id(m_connection.get()), static_cast<uchar *>(shmat(memory, nullptr, 0)), size};
    bool attached = segment.data != reinterpret_cast<uchar *>(-1);
    if (attached) {
        const auto cookie =
            xcb_shm_attach_checked(m_connection.get(), segment.id, static_cast<std::uint32_t>(memory), false);
        if (const XReply<xcb_generic_error_t> error{xcb_request_check(m_connection.get(), cookie)}) {
            shmdt(segment.data);
            attached = false;
            m_shares = false; // a server on another machine
        }
    }
    shmctl(memory, IPC_RMID, nullptr); // goes with its last user, also after a crash
    return attached ? std::optional(segment) : std::nullopt;
}

void SharedPixels::giveBack(const Segment &segment)
{
    const std::lock_guard lock(m_mutex);
    m_spares.push_back(segment);
    if (m_spares.size() > m_spareLimit) {
        const auto smallest = std::min_element(m_spares.begin(), m_spares.end(),
                                               [](const Segment &a, const Segment &b) { return a.size < b.size; });
        free(*smallest);
        m_spares.erase(smallest);
    }
}

void SharedPixels::free(const Segment &segment) const
{
    xcb_shm_detach(m_connection.get(), segment.id);
    xcb_flush(m_connection.get());
    shmdt(segment.data);
}

}
