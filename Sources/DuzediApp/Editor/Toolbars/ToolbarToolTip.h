#pragma once

#include <QRect>
#include <QWidget>

namespace duzedi {

/// Names the control under the pointer, above its bar or below it, where it covers no other bar and, if it can, not the
/// picture. It lies in the editor's own window, so that it comes and goes without a window manager.
class ToolbarToolTip : public QWidget {
    Q_OBJECT

public:
    explicit ToolbarToolTip(QWidget *toolbar);

    /// Shows this control's own tooltip from now on.
    void watch(QWidget *control);
    /// In the coordinates of the parent.
    void setPicture(const QRect &picture) { m_picture = picture; }

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    void showFor(const QWidget &control);
    [[nodiscard]] int faults(const QRect &place) const;

    QWidget *m_toolbar;
    QRect m_picture;
    QString m_text;
};

}
