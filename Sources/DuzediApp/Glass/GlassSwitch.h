#pragma once

#include <QCheckBox>
#include <QVariantAnimation>

namespace duzedi {

/// Turns something on or off. Its text stands on the left and wraps; the switch is at the right edge. A click anywhere
/// on the row counts.
class GlassSwitch : public QCheckBox {
    Q_OBJECT

public:
    explicit GlassSwitch(QWidget *parent = nullptr);

    [[nodiscard]] QSize sizeHint() const override;
    [[nodiscard]] QSize minimumSizeHint() const override;
    [[nodiscard]] bool hasHeightForWidth() const override { return true; }
    [[nodiscard]] int heightForWidth(int width) const override;

protected:
    void paintEvent(QPaintEvent *event) override;
    void nextCheckState() override;
    [[nodiscard]] bool hitButton(const QPoint &position) const override { return rect().contains(position); }

private:
    [[nodiscard]] QRect textRect(int width) const;

    QVariantAnimation m_move; // of the knob, from 0 (off) to 1
};

}
