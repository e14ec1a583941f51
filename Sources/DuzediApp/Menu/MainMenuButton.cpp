#include "Menu/MainMenuButton.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassControlPainter.h"
#include "Glass/GlassShape.h"
#include "Menu/MainMenuPanelLinePalette.h"

#include <QKeyEvent>
#include <QPainter>

namespace duzedi {

namespace {

constexpr double cornerRadius = 8;

}

MainMenuButton::MainMenuButton(const QString &text, Look look, QWidget *parent)
    : QAbstractButton(parent)
    , m_look(std::move(look))
{
    setText(text);
    setAccessibleName(text);
    setFocusPolicy(Qt::TabFocus);
    setAttribute(Qt::WA_Hover);
    m_fade.setStartValue(0.0);
    m_fade.setEndValue(1.0);
    m_fade.setEasingCurve(QEasingCurve::OutCubic);
    m_fade.setDuration(0);
    connect(&m_fade, &QVariantAnimation::valueChanged, this, [this] { update(); });
    connect(this, &QAbstractButton::pressed, this, [this] { followPress(true); });
    connect(this, &QAbstractButton::released, this, [this] { followPress(false); });
}

void MainMenuButton::setPressedFade(int milliseconds)
{
    m_fade.setDuration(milliseconds);
}

void MainMenuButton::followPress(bool isPressed)
{
    if (m_fade.duration() == 0)
        return;
    m_fade.setDirection(isPressed ? QAbstractAnimation::Forward : QAbstractAnimation::Backward);
    if (m_fade.state() != QAbstractAnimation::Running)
        m_fade.start();
}

double MainMenuButton::pressedShare() const
{
    if (m_fade.duration() > 0)
        return m_fade.state() == QAbstractAnimation::Running ? m_fade.currentValue().toDouble() : isDown() ? 1 : 0;
    return isDown() ? 1 : 0;
}

void MainMenuButton::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    m_look(painter, *this);
    if (hasFocus())
        GlassControlPainter(painter, glassTheme(*this)).focusRing(rect(), cornerRadius);
}

void MainMenuButton::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        click();
    else
        QAbstractButton::keyPressEvent(event);
}

/// With everything around it: some buttons are only seen while one of them has the focus.
void MainMenuButton::focusInEvent(QFocusEvent *event)
{
    QAbstractButton::focusInEvent(event);
    parentWidget()->update();
}

void MainMenuButton::focusOutEvent(QFocusEvent *event)
{
    QAbstractButton::focusOutEvent(event);
    parentWidget()->update();
}

void paintPressedTile(QPainter &painter, const MainMenuButton &button, double opacity)
{
    const double share = button.pressedShare();
    if (share <= 0)
        return;
    const QRectF tile = QRectF(button.rect()).adjusted(0.5, 0.5, -0.5, -0.5);
    const QColor border = MainMenuPanelLinePalette::borderLineColor(glassTheme(button).colorScheme);
    painter.fillPath(glassRoundedRect(tile, cornerRadius),
                     withOpacity(button.palette().color(QPalette::Highlight), opacity * share));
    painter.strokePath(glassRoundedRect(tile, cornerRadius), QPen(withOpacity(border, share), 1));
}

QColor menuAccentColor(const QWidget &widget)
{
    return widget.palette().color(QPalette::Link);
}

}
