#pragma once

#include "Geometry/Rect.h"

#include <QObject>

#include <memory>

struct xcb_connection_t;

namespace duzedi {

/// Tells where mouse buttons go down in the windows of other programs, whatever they do with it. The wheel is none.
class ClickWatch : public QObject {
    Q_OBJECT

public:
    explicit ClickWatch(QObject *parent = nullptr);

    /// Tells now of presses that wait to be told, for one who has learnt of their consequences already.
    void readEvents();

Q_SIGNALS:
    /// In global points.
    void pressedElsewhere(duzedi::Point position, Qt::MouseButton button);

private:
    std::shared_ptr<xcb_connection_t> m_connection; // null without an X server
};

}
