#pragma once

#include <QAbstractButton>
#include <QVariantAnimation>

#include <functional>

namespace duzedi {

/// A button of the menu. Its look is a function; what all have in common is how they answer keys and show the focus.
class MainMenuButton : public QAbstractButton {
    Q_OBJECT

public:
    using Look = std::function<void(QPainter &, const MainMenuButton &)>;

    /// The text is what assistive programs read, and what the look may draw.
    MainMenuButton(const QString &text, Look look, QWidget *parent = nullptr);

    void setSizeHint(QSize size) { m_sizeHint = size; }
    [[nodiscard]] QSize sizeHint() const override { return m_sizeHint; }

    /// Lets the pressed look come and go gently.
    void setPressedFade(int milliseconds);
    /// How far the button looks pressed, from 0 to 1.
    [[nodiscard]] double pressedShare() const;

protected:
    void paintEvent(QPaintEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;

private:
    void followPress(bool isPressed);

    Look m_look;
    QSize m_sizeHint;
    QVariantAnimation m_fade;
};

/// The tile behind a pressed button of the menu.
void paintPressedTile(QPainter &painter, const MainMenuButton &button, double opacity);

/// The program's accent colour, as it can be read on the widget's theme.
[[nodiscard]] QColor menuAccentColor(const QWidget &widget);

}
