#pragma once

#include "Glass/RuzidizoGlassTheme.h"

#include <QAbstractButton>
#include <QVariantAnimation>

namespace duzedi {

class ShadowLayer;

/// A choice in the library window: plain when idle, raised under the pointer, pressed in while it is the choice.
/// Shows an icon, a text or both.
class LibrarySegmentButton : public QAbstractButton {
    Q_OBJECT

public:
    explicit LibrarySegmentButton(double cornerRadius, QWidget *parent = nullptr);

    void setSymbol(const QString &name);
    /// What the text is for one that shows only its icon: a name for tooltips and assistive programs.
    void setTextHidden(bool isHidden);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    static constexpr int horizontalPadding = 12;

    [[nodiscard]] const QString &symbol() const { return m_symbol; }
    /// What lies on the surface, in the middle unless a subclass says otherwise.
    virtual void paintLabel(QPainter &painter, const RuzidizoGlassTheme &theme);

    void paintEvent(QPaintEvent *event) override;
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void changeEvent(QEvent *event) override;
    void checkStateSet() override;
    void nextCheckState() override;

private:
    [[nodiscard]] bool isPressedIn() const { return isDown() || isChecked(); }
    void raise(bool isRaised);
    void updateShadow();

    double m_cornerRadius;
    QString m_symbol;
    bool m_isTextHidden = false;
    QVariantAnimation m_raising; // from 0 to 1
    ShadowLayer *m_shadow;
};

}
