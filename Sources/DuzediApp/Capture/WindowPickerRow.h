#pragma once

#include "Capture/CapturedWindowInfo.h"

#include <QAbstractButton>

namespace duzedi {

/// One window in the picker's list: its title above its program, with a check mark while it is chosen.
class WindowPickerRow : public QAbstractButton {
    Q_OBJECT

public:
    explicit WindowPickerRow(CapturedWindowInfo window, QWidget *parent = nullptr);

    [[nodiscard]] const CapturedWindowInfo &info() const { return m_info; }
    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    CapturedWindowInfo m_info;
};

}
