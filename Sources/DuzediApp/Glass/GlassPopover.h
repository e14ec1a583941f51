#pragma once

#include "Glass/GlassFloatingPanel.h"

namespace duzedi {

/// A floating panel that belongs to a button or an area and closes with the first click elsewhere.
class GlassPopover : public GlassFloatingPanel {
    Q_OBJECT

public:
    /// Takes over the content.
    explicit GlassPopover(QWidget *content, QWidget *parent = nullptr);

    /// Shows it below `anchor` (in Qt's global points), or above where there is more room.
    void showBeside(const QRect &anchor);

Q_SIGNALS:
    void closed();

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void hideEvent(QHideEvent *event) override;
};

}
