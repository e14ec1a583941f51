#pragma once

#include "Overlays/OverlayControlPanel.h"
#include "Scrolling/LongshotSession.h"

class QLabel;

namespace duzedi {

/// Shows beside the region what has been captured so far.
class LongshotPreviewView : public OverlayControlPanel {
    Q_OBJECT

public:
    static constexpr Size contentSize{246, 390};

    explicit LongshotPreviewView(const Rect &frame);
    void update(const LongshotPreviewSnapshot &snapshot);

private:
    class Picture;

    void showTexts();

    Picture *m_picture;
    QLabel *m_title;
    QLabel *m_frames;
    QLabel *m_height;
    LongshotPreviewSnapshot m_snapshot;
};

}
