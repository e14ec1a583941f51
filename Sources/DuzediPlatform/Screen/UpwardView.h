#pragma once

#include "Geometry/UpwardSpace.h"

#include <QWidget>

class QSinglePointEvent;

namespace duzedi {

/// The base of views that draw and think with y growing upwards: it converts what comes in,
/// the places of events, and what goes out, the frames of child widgets.
class UpwardView : public QWidget {
    Q_OBJECT

public:
    using QWidget::QWidget;

    [[nodiscard]] UpwardSpace space() const { return {static_cast<double>(height())}; }
    [[nodiscard]] Rect viewBounds() const { return Rect::at({}, sizeOf(size())); }
    [[nodiscard]] Point viewPoint(const QSinglePointEvent *event) const;
    /// Where the pointer is now, also outside the view.
    [[nodiscard]] Point pointerInView() const;

    void setChildFrame(QWidget *child, const Rect &frame) const;
    [[nodiscard]] Rect childFrame(const QWidget *child) const;
};

}
