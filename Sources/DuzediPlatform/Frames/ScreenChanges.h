#pragma once

#include "X11/XConnection.h"

#include <QRegion>

#include <chrono>
#include <memory>

namespace duzedi {

/// Tells what was painted in a region of the screen, over a connection of its own. Some programs paint the same thing
/// again and again: that it was painted doesn't mean that it looks different.
class ScreenChanges {
public:
    explicit ScreenChanges(const QRect &region);

    /// Whether there may be something to take already. Else `poll` tells when there is.
    [[nodiscard]] bool hasMore() const { return m_hasMore; }
    [[nodiscard]] int fileDescriptor() const { return xcb_get_file_descriptor(m_connection.get()); }
    /// What was painted since the last call. The whole region where the server can't tell.
    [[nodiscard]] QRegion take();

private:
    QRect m_region;
    std::shared_ptr<xcb_connection_t> m_connection;
    std::uint32_t m_damage = 0;
    std::uint32_t m_parts = 0; // the server's list of what was painted
    bool m_hasMore = true;
};

}
