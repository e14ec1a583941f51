#pragma once

#include "Overlays/OverlayControlPanel.h"
#include "Screen/ScreenSpace.h"

class QLabel;

namespace duzedi {

class GlassIconButton;

/// The bar beside a region that is being recorded, as GIF or video: time, pause, stop and cancel.
class GIFControlBarView : public OverlayControlPanel {
    Q_OBJECT

public:
    /// A recording that can't pause has no button for it. `tools` stand in the middle.
    GIFControlBarView(const Rect &selection, const ScreenInfo &screen, bool canPause, QWidget *tools = nullptr);

    void setTime(const QString &time);
    void setPaused(bool paused);

Q_SIGNALS:
    void pauseToggled();
    void stopChosen();
    void cancelChosen();

private:
    class StatusDot;

    StatusDot *m_dot;
    QLabel *m_time;
    GlassIconButton *m_pause = nullptr;
    GlassIconButton *m_continue = nullptr; // in its place
};

}
