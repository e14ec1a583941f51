#pragma once

#include "Shell/Texts/L10nKey.h"

#include <QWidget>

#include <vector>

class QLabel;
class QProgressBar;
class QPushButton;
class QVBoxLayout;

namespace duzedi {

/// The window in which a recording is finished, whatever its kind: controls on its left, with the export at their end,
/// and a preview. Its own buttons decide about the recording; one that the window manager closes only leaves the
/// screen.
class PostProcessingWindow : public QWidget {
    Q_OBJECT

public:
    /// `exportTitle`: of the button.
    PostProcessingWindow(L10nKey title, L10nKey exportTitle);

    /// In the middle of the screen with the pointer when it is new, and with the keyboard.
    void presentToFront();
    [[nodiscard]] bool isPresented() const { return m_hasPlace; }

    /// Up to 1.
    void setExportProgress(double progress);
    /// Ends an export that runs. The user can try again.
    void showFailure(const QString &message);

Q_SIGNALS:
    void exportChosen();
    void cancelChosen();

protected:
    struct Controls {
        int width = 0;
        L10nKey heading;
        std::vector<QWidget *> widgets; // from the top
    };
    void setContent(const Controls &controls, QWidget *preview);

    void paintEvent(QPaintEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void addExport(QVBoxLayout &items);
    void setExporting(bool isExporting);

    L10nKey m_exportTitle;
    QWidget *m_progress = nullptr;
    QLabel *m_percentage = nullptr;
    QProgressBar *m_bar = nullptr;
    QLabel *m_error = nullptr;
    QPushButton *m_cancel = nullptr;
    QPushButton *m_export = nullptr;
    bool m_hasPlace = false;
};

}
