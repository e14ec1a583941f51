#pragma once

#include "Geometry/Rect.h"

#include <QWidget>

namespace duzedi {

/// The window of a focus border. It is nothing but the line, so that it needs no transparency and leaves the region to
/// whatever lies there.
class BorderHighlightView : public QWidget {
    Q_OBJECT

public:
    static constexpr int selectionInset = 6; // from the window's edge to the region
    static constexpr int lineWidth = 3;

    BorderHighlightView();
    /// In global points.
    void surround(const Rect &selection);

protected:
    void paintEvent(QPaintEvent *event) override;
};

}
