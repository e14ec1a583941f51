#pragma once

#include "Glass/GlassPanelSurface.h"

#include <QWidget>

namespace duzedi {

/// A window without a frame that floats above others on a glass surface: toolbars, popovers, cards.
/// It holds a layout like any widget. Its shadow lies in the outer part of the window, where clicks pass through.
/// Without a compositing manager it has square corners and no shadow; nor while it fills the screen.
class GlassFloatingPanel : public QWidget {
    Q_OBJECT

public:
    explicit GlassFloatingPanel(QWidget *parent = nullptr, Qt::WindowFlags type = Qt::Tool | Qt::WindowStaysOnTopHint);

    void setSurface(const GlassPanelSurface &surface);
    [[nodiscard]] const GlassPanelSurface &surface() const { return m_surface; }

    /// Where the visible panel lies, without its shadow, in Qt's global points.
    [[nodiscard]] QRect panelFrame() const;
    void setPanelFrame(const QRect &frame);
    void movePanel(QPoint topLeft);
    /// The size that the contents ask for, without the shadow.
    [[nodiscard]] QSize panelSizeHint() const;

protected:
    /// The visible panel in the widget's own points.
    [[nodiscard]] QRect panelRect() const { return rect().marginsRemoved(m_shadowMargins); }

    void paintEvent(QPaintEvent *event) override;
    void moveEvent(QMoveEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void showEvent(QShowEvent *event) override;
    void changeEvent(QEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    [[nodiscard]] QMargins shadowMargins() const;
    void updateShadowMargins();
    void tellWindowManager() const;

    GlassPanelSurface m_surface;
    QMargins m_shadowMargins;
    QPoint m_place; // of the visible panel, as this program wants it
};

}
