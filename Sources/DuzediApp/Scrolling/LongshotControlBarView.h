#pragma once

#include "Overlays/OverlayControlPanel.h"
#include "Screen/ScreenSpace.h"
#include "Scrolling/LongshotSession.h"

class QLabel;

namespace duzedi {

class GlassIconButton;

/// The bar beside a region whose page is being captured.
class LongshotControlBarView : public OverlayControlPanel {
    Q_OBJECT

public:
    LongshotControlBarView(const Rect &selection, const ScreenInfo &screen);

    void setStatus(LongshotStatus status);

Q_SIGNALS:
    void automaticChosen(bool isAutomatic);
    void stopChosen();
    void cancelChosen();

private:
    void showText();

    LongshotStatus m_status = LongshotStatus::scrolling;
    QWidget *m_spinner;
    QWidget *m_pausedSymbol;
    QLabel *m_text;
    GlassIconButton *m_pause;
    GlassIconButton *m_continue; // in its place
};

}
