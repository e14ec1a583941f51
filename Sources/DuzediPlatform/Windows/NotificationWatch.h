#pragma once

#include <QObject>
#include <QRect>
#include <QTimer>

#include <memory>
#include <vector>

struct xcb_connection_t;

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
    void readEvents();
    void update();

    std::shared_ptr<xcb_connection_t> m_connection; // null without an X server
    QTimer m_settling;
    std::vector<QRect> m_frames;
};

}
