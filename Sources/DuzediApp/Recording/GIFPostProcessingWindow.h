#pragma once

#include "Recording/GIFPostProcessingModel.h"
#include "Recording/PostProcessingWindow.h"

class QLabel;
class QProgressBar;
class QPushButton;

namespace duzedi {

/// Trims a recording, and makes a GIF of it or drops it.
class GIFPostProcessingWindow : public PostProcessingWindow {
    Q_OBJECT

public:
    GIFPostProcessingWindow(FrameFileReader frames, const GIFRecordingDraft &draft);

    /// Up to 1.
    void setExportProgress(double progress);
    /// The user can try again.
    void finishExportFailure(const QString &message);

Q_SIGNALS:
    void exportChosen(const duzedi::GIFPostProcessingOptions &options);
    void cancelChosen();

protected:
    /// What is being exported is finished out of sight; after a failure the window is back.
    void closeEvent(QCloseEvent *event) override;

private:
    class Preview;

    [[nodiscard]] QWidget *controls();
    [[nodiscard]] QWidget *segment();
    [[nodiscard]] QWidget *background();
    [[nodiscard]] QWidget *preview();
    [[nodiscard]] QWidget *playButton();
    void setExporting(bool isExporting);
    void showSelection();

    GIFPostProcessingModel m_model;
    QLabel *m_start = nullptr;
    QLabel *m_end = nullptr;
    QWidget *m_progress = nullptr;
    QLabel *m_percentage = nullptr;
    QProgressBar *m_bar = nullptr;
    QLabel *m_error = nullptr;
    QPushButton *m_cancel = nullptr;
    QPushButton *m_export = nullptr;
};

}
