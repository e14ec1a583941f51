#pragma once

#include "Capture/CapturedWindowInfo.h"

#include <QWidget>

#include <functional>
#include <vector>

class QButtonGroup;
class QLabel;
class QPushButton;

namespace duzedi {

/// A list of windows, of which one can be chosen for a recording.
class WindowPickerView : public QWidget {
    Q_OBJECT

public:
    WindowPickerView(const std::vector<CapturedWindowInfo> &windows,
                     std::function<void(const CapturedWindowInfo &)> onSelect, std::function<void()> onCancel);

protected:
    /// The first arrow key chooses the first window; from there on the rows move among themselves.
    void keyPressEvent(QKeyEvent *event) override;

private:
    [[nodiscard]] QWidget *makeList(const std::vector<CapturedWindowInfo> &windows);
    void readTexts();
    void confirm();

    std::function<void(const CapturedWindowInfo &)> m_onSelect;
    QButtonGroup *m_rows;
    QLabel *m_heading;
    QLabel *m_description;
    QPushButton *m_cancel;
    QPushButton *m_start;
};

}
