#pragma once

#include "Recording/GIFPostProcessingModel.h"

#include <QWidget>

#include <optional>

namespace duzedi {

/// The recording as a strip of pictures, on which a span is selected and the moment in sight is chosen.
class TimelineTrimControl : public QWidget {
    Q_OBJECT

public:
    explicit TimelineTrimControl(GIFPostProcessingModel &model);

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    enum class Region { playhead, startHandle, endHandle, selection, track };
    struct Press {
        Region region;
        double x;
        double start; // of the selection then
        double end;
    };

    [[nodiscard]] QRectF strip() const;
    [[nodiscard]] double xOf(double time) const;
    [[nodiscard]] double timeAt(double x) const;
    [[nodiscard]] Region regionAt(QPointF place) const;
    [[nodiscard]] bool isHighlighted(Region region) const;
    void drag(double x);
    void showCursor();

    void paintStrip(QPainter &painter) const;
    void paintSelection(QPainter &painter) const;
    void paintHandle(QPainter &painter, double x, bool isActive) const;
    void paintPlayhead(QPainter &painter) const;
    void paintBubble(QPainter &painter) const;

    GIFPostProcessingModel &m_model;
    std::optional<Press> m_press;
    std::optional<Region> m_hovered;
};

}
