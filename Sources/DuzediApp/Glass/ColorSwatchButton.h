#pragma once

#include <QAbstractButton>

namespace duzedi {

/// One of the colours that a toolbar offers. Checked while it is the chosen one.
class ColorSwatchButton : public QAbstractButton {
    Q_OBJECT

public:
    explicit ColorSwatchButton(const QColor &color, QWidget *parent = nullptr);

    void setColor(const QColor &color);
    [[nodiscard]] const QColor &color() const { return m_color; }

    /// The older, flat look of the classic toolbars.
    void setOutlined(bool outlined);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void nextCheckState() override { } // the owner says which colour is chosen

private:
    QColor m_color;
    bool m_outlined = false;
};

}
