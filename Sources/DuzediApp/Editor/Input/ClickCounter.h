#pragma once

#include <QElapsedTimer>
#include <QPointF>

class QMouseEvent;

namespace duzedi {

/// Counts presses in quick succession at one place. Qt itself knows double clicks, but no triple ones.
class ClickCounter {
public:
    int count(const QMouseEvent &press);

private:
    QElapsedTimer m_sinceLast;
    QPointF m_place;
    Qt::MouseButton m_button = Qt::NoButton;
    int m_count = 0;
};

}
