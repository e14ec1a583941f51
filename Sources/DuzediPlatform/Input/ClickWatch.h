#pragma once

#include "Geometry/Rect.h"
#include "X11/XEventWatch.h"

#include <QObject>

namespace duzedi {

/// Tells where mouse buttons go down in the windows of other programs, whatever they do with it. The wheel is none.
class ClickWatch : public QObject {
    Q_OBJECT

public:
    explicit ClickWatch(QObject *parent = nullptr);

    /// Tells now of presses that wait to be told, for one who has learnt of their consequences already.
    void readEvents() { m_events.readEvents(); }

Q_SIGNALS:
    /// In global points.
    void pressedElsewhere(duzedi::Point position, Qt::MouseButton button);

private:
    void handle(const xcb_generic_event_t &event);

    XEventWatch m_events;
};

}
