#pragma once

#include <QWidget>

namespace duzedi {

/// The window in which a recording is finished, whatever its kind. It is closed by its own buttons; one that the window
/// manager closes keeps the recording.
class PostProcessingWindow : public QWidget {
    Q_OBJECT

public:
    PostProcessingWindow();

    /// In the middle of the screen with the pointer when it is new, and with the keyboard.
    void presentToFront();

Q_SIGNALS:
    void closed();

protected:
    void paintEvent(QPaintEvent *event) override;
    void closeEvent(QCloseEvent *event) override;

private:
    bool m_hasPlace = false;
};

}
