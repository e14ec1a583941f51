#pragma once

#include <QWidget>

namespace duzedi {

/// Names the control under the pointer, above its bar or below it, where it covers no other bar.
/// It lies in the editor's own window, so that it comes and goes without a window manager.
class ToolbarToolTip : public QWidget {
    Q_OBJECT

public:
    explicit ToolbarToolTip(QWidget *toolbar);

    /// Shows this control's own tooltip from now on.
    void watch(QWidget *control);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    void showFor(const QWidget &control);
    [[nodiscard]] bool isFree(const QRect &place) const;

    QWidget *m_toolbar;
    QString m_text;
};

}
