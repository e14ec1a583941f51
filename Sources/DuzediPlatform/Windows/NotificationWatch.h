#pragma once

#include "X11/XEventWatch.h"

#include <QObject>
#include <QRect>
#include <QTimer>

#include <vector>

namespace duzedi {

/// Tells where the desktop shows notifications at the moment, in pixels of the root window.
class NotificationWatch : public QObject {
    Q_OBJECT

public:
    explicit NotificationWatch(QObject *parent = nullptr);

    [[nodiscard]] const std::vector<QRect> &frames() const { return m_frames; }

Q_SIGNALS:
    void changed();

private:
    void update();

    QTimer m_settling;
    XEventWatch m_events;
    std::vector<QRect> m_frames;
};

}
