#pragma once

#include "Pins/PinnedPicture.h"
#include "Preferences/BehaviourChoices.h"
#include "Screen/UpwardView.h"

class QSlider;

namespace duzedi {

class Clipboard;
class PinnedScreenshotWindow;

/// A pinned picture with the controls that show while the pointer is over it.
class PinnedScreenshotContentView : public UpwardView {
    Q_OBJECT

public:
    PinnedScreenshotContentView(const QImage &image, PinnedMouseDoubleClickAction leftDoubleClickAction,
                                Clipboard &clipboard);

    [[nodiscard]] const QImage &image() const { return m_image; }
    /// Shows another picture; the size that the window has now becomes its size at scale 1.
    void setImage(const QImage &image);
    void setShowsOpacityControl(bool shows);
    /// Around the middle of the window.
    void zoom(int steps);

Q_SIGNALS:
    void selected();
    void annotateRequested();
    void deleteRequested();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void hideEvent(QHideEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    [[nodiscard]] PinnedScreenshotWindow &pin() const;
    void layOutControls();
    void showMenu(QPoint global);
    void copy() const;

    QImage m_image;
    PinnedMouseDoubleClickAction m_leftDoubleClickAction;
    Clipboard &m_clipboard;

    QWidget *m_controls;
    QSlider *m_opacity;
    QWidget *m_close;
    bool m_showsOpacityControl = false;

    Size m_baseSize; // of the window at scale 1
    double m_scale = 1;

    PinnedPicture m_picture; // what `m_rendered` was made of
    QImage m_rendered;
};

}
