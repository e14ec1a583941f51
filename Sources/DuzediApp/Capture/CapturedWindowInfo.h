#pragma once

#include "Geometry/Rect.h"

#include <QRect>
#include <QString>

#include <cstdint>
#include <optional>

namespace duzedi {

/// A window of another program that can be captured.
struct CapturedWindowInfo {
    std::int64_t id = 0; // the X11 window
    QString title; // the owner's name when the window has no title
    QString ownerName;
    std::optional<int> ownerPID;
    Rect bounds; // global points, with the frame and without the shadow
    QRect inFullView; // the same in the X root window where nothing covers it, else empty

    bool operator==(const CapturedWindowInfo &) const = default;
};

}
