#pragma once

#include "Geometry/Rect.h"
#include "Glass/GlassFloatingPanel.h"

namespace duzedi {

/// A panel beside a region that is being captured: above all windows, on every workspace, without the keyboard, and in
/// no capture. Its shadow is short enough not to reach the region.
class OverlayControlPanel : public GlassFloatingPanel {
    Q_OBJECT

public:
    explicit OverlayControlPanel(double cornerRadius);

    /// The visible panel, in global points.
    void place(const Rect &frame);
    [[nodiscard]] Rect frame() const;
};

}
