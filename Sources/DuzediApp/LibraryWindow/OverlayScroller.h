#pragma once

#include <QScrollBar>
#include <QTimer>

class QAbstractScrollArea;

namespace duzedi {

/// A scroll bar that lies on the content instead of beside it, and only while the pointer is over the area or the user
/// scrolls. Takes the place of the area's own.
class OverlayScroller : public QScrollBar {
    Q_OBJECT

public:
    explicit OverlayScroller(QAbstractScrollArea &area);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void place();
    void reveal();

    QAbstractScrollArea &m_area;
    QTimer m_hiding;
};

}
