#pragma once

#include "Geometry/Rect.h"

#include <QObject>

#include <memory>

struct xcb_connection_t;

namespace duzedi {

/// Tells where the left button goes down in the windows of other programs, whatever they do with it.
class ClickWatch : public QObject {
    Q_OBJECT

public:
    explicit ClickWatch(QObject *parent = nullptr);

Q_SIGNALS:
    /// In global points.
    void pressedElsewhere(duzedi::Point position);

private:
    void readEvents();

    std::shared_ptr<xcb_connection_t> m_connection; // null without an X server
};

}
