#pragma once

#include "Geometry/Rect.h"
#include "Glass/GlassFloatingPanel.h"

#include <QTimer>

#include <optional>

namespace duzedi {

/// The window of every pin: it floats above the others on all workspaces, takes the keyboard only when it is clicked,
/// and follows the pointer that drags it.
class PinnedScreenshotWindow : public GlassFloatingPanel {
    Q_OBJECT

public:
    /// Takes over the content, which fills it.
    PinnedScreenshotWindow(QWidget *content, const Rect &frame);

    /// Without the shadow, in the global space.
    [[nodiscard]] Rect frame() const;
    void setFrame(const Rect &frame);

    /// Of the content: windows without a compositing manager have square corners.
    [[nodiscard]] double shownCornerRadius() const;

    void beginMove(QPointF globalPointer);
    void continueMove(QPointF globalPointer);
    void endMove();

    void closeOnce();

Q_SIGNALS:
    /// Once, however often and by whatever way the pin is closed.
    void closed();
    /// The wheel was turned over the pin, away from the user when `delta` is positive.
    void wheelTurned(int delta);

protected:
    /// Only the shadow: the content draws its own shape.
    void paintEvent(QPaintEvent *event) override;
    void showEvent(QShowEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void closeEvent(QCloseEvent *event) override;

private:
    void returnToScreen();

    QTimer m_screenCheck;
    std::optional<QPointF> m_grabbedAt; // from the panel's upper left corner
    bool m_didClose = false;
};

}
