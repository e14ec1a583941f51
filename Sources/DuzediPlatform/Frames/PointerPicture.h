#pragma once

#include "X11/XConnection.h"

#include <QImage>

namespace duzedi {

/// The pointer as it looks now, and where.
struct PointerPicture {
    QImage image; // null when there is none to be seen
    QPoint corner; // in the root window
    std::uint32_t serial = 0; // another one for another look

    [[nodiscard]] static PointerPicture current(XConnection &x);

    [[nodiscard]] QRect pixels() const { return {corner, image.size()}; }
    [[nodiscard]] bool looksLike(const PointerPicture &other) const
    {
        return serial == other.serial && corner == other.corner;
    }
    /// `origin`: where the picture's own corner lies in the root window.
    void paintOn(QImage &picture, QPoint origin) const;
};

}
