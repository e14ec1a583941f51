#pragma once

#include <QComboBox>

namespace duzedi {

/// Shows the chosen one of several entries and offers the others in a menu, the chosen one under the pointer.
class GlassPopUpButton : public QComboBox {
    Q_OBJECT

public:
    using QComboBox::QComboBox;

    void showPopup() override;

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
};

}
