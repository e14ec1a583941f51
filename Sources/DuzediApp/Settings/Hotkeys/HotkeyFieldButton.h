#pragma once

#include <QAbstractButton>

namespace duzedi {

/// A shortcut to be clicked; checked while the new one is awaited.
class HotkeyFieldButton : public QAbstractButton {
    Q_OBJECT

public:
    HotkeyFieldButton();

    /// An empty one shows what stands for "none".
    void showHotkey(const QString &hotkey, bool isRecording);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;
    void nextCheckState() override { } // the recording says when

private:
    bool m_isEmpty = false;
};

}
