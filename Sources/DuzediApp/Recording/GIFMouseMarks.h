#pragma once

#include "Capture/MouseTrackingService.h"

#include <QImage>

namespace duzedi {

struct GIFMouseOverlayOptions {
    bool showsCursor = true;
    bool showsClickEffects = true;

    bool operator==(const GIFMouseOverlayOptions &) const = default;
};

/// How a GIF shows the pointer: a blue dot, and a ring that grows and fades where the user clicked.
class GIFMouseMarks {
public:
    /// `region` in global points; `pixels` are those of its pictures.
    GIFMouseMarks(const Rect &region, QSize pixels, GIFMouseOverlayOptions options);

    /// Draws them as they are at `now`. Answers which pixels they may cover.
    QRect paint(QImage &picture, const MouseSnapshot &mouse, Date now) const;

private:
    Rect m_region;
    double m_scaleX;
    double m_scaleY;
    GIFMouseOverlayOptions m_options;
};

}
