#pragma once

#include "X11/XConnection.h"

#include <QImage>
#include <QRect>

#include <mutex>
#include <optional>
#include <vector>

namespace duzedi {

/// Reads pixels through memory shared with the X server. The image lies in that memory; when it dies,
/// the next one takes its place, so that a series of grabs touches no fresh page.
class SharedPixels : public std::enable_shared_from_this<SharedPixels> {
public:
    /// Keeps memory for so many images that are alive at once, of at least so many bytes each.
    explicit SharedPixels(std::shared_ptr<xcb_connection_t> connection, std::size_t spares = 1, std::size_t bytes = 0);
    ~SharedPixels();

    struct Source {
        xcb_drawable_t drawable = 0;
        QRect pixels; // wholly inside the drawable
        std::uint8_t depth = 24; // only 32 has alpha, premultiplied
        bool onlyColors = false; // leaves the fourth byte of pixels without alpha as it is: not for Qt
    };
    /// With eight bits a colour whatever the depth; a null image when the server refuses.
    [[nodiscard]] QImage read(const Source &source);

private:
    struct Segment {
        std::uint32_t id = 0; // the server's name for it
        uchar *data = nullptr;
        std::size_t size = 0;
    };
    struct Lease;

    [[nodiscard]] std::optional<Segment> take(std::size_t size);
    void giveBack(const Segment &segment);
    void free(const Segment &segment) const;
    [[nodiscard]] bool fill(const Source &source, const Segment &segment) const;
    [[nodiscard]] QImage readWithoutSharing(const Source &source) const;

    std::shared_ptr<xcb_connection_t> m_connection;
    bool m_shares = false;
    const std::size_t m_spareLimit;
    const std::size_t m_smallestSize;
    std::mutex m_mutex; // an image may die on any thread
    std::vector<Segment> m_spares;
};

}
