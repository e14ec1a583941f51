#pragma once

#include <QWidget>

namespace duzedi {

/// A window of fixed size that stays above those of other programs, in front of the program's backdrop.
class FloatingWindow : public QWidget {
    Q_OBJECT

public:
    /// No window is larger than the space between the desktop's panels.
    explicit FloatingWindow(QSize size, QWidget *parent = nullptr);

    /// Brings it to the front, on the workspace where the user is. The first time it opens in the middle of the screen.
    void present();
    /// The same, without taking the keyboard from whoever has it.
    void presentQuietly();
    /// So that it is in no picture that is taken from now on.
    void stepAside();
    /// Where it was, without taking the keyboard.
    void comeBack();

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void place();

    QSize m_size;
    bool m_hasPlace = false;
};

}
