#pragma once

#include "Background/Panel/BackgroundPanelState.h"

#include <QColor>
#include <QWidget>

class QLabel;

namespace duzedi {

/// Names what lies behind the screenshot now.
class SelectionBadge : public QWidget {
    Q_OBJECT

public:
    SelectionBadge();

    void showState(const BackgroundPanelState &state);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QLabel *m_label;
    QColor m_dot;
};

}
