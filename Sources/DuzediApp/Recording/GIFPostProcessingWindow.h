#pragma once

#include "Recording/GIFPostProcessingModel.h"
#include "Recording/PostProcessingWindow.h"

class QLabel;

namespace duzedi {

/// Trims a recording, and makes a GIF of it or drops it.
class GIFPostProcessingWindow : public PostProcessingWindow {
    Q_OBJECT

public:
    GIFPostProcessingWindow(FrameFileReader frames, const GIFRecordingDraft &draft);

    [[nodiscard]] GIFPostProcessingOptions options() const { return m_model.options(); }

private:
    class Preview;

    [[nodiscard]] QWidget *segment();
    [[nodiscard]] QWidget *background();
    [[nodiscard]] QWidget *preview();
    [[nodiscard]] QLabel *playheadLabel(L10nKey title);
    [[nodiscard]] QLayout *timeline();
    [[nodiscard]] QWidget *playButton();
    void showSelection();

    GIFPostProcessingModel m_model;
    QLabel *m_start = nullptr;
    QLabel *m_end = nullptr;
    QLabel *m_range = nullptr; // both, above the timeline
};

}
