#pragma once

#include "Glass/GlassFloatingPanel.h"

#include <QVariantAnimation>

namespace duzedi {

/// A part of the stack in the corner of a screen. It lies above all windows, takes no focus, is in no capture, and can
/// be dragged into other programs.
class FloatingThumbnailPanel : public GlassFloatingPanel {
    Q_OBJECT

public:
    FloatingThumbnailPanel();

    /// The first place is taken at once, every other one by moving there.
    void place(const QRect &frame);
    /// Out of sight at once, as long as a capture needs it.
    void setSuppressed(bool suppressed);
    /// Fades away and ends itself.
    void vanish();

Q_SIGNALS:
    void dragStarted();
    void pointerLeft();

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void leaveEvent(QEvent *event) override;

private:
    struct Pose {
        QPointF position;
        double opacity = 1;
    };

    void moveTo(const Pose &pose, int milliseconds);
    void assume(const Pose &pose);

    QVariantAnimation m_motion;
    Pose m_from;
    Pose m_to;
    Pose m_now;
    QSize m_size;
    bool m_isPlaced = false;
    bool m_isSuppressed = false;
    bool m_isVanishing = false;
    std::optional<QPoint> m_pressedAt;
};

}
