#pragma once

#include <QObject>

#include <memory>

struct xcb_connection_t;
class QSocketNotifier;

namespace duzedi {

/// From any thread.
[[nodiscard]] bool isCompositingManagerRunning();

/// Tells whether a compositing manager runs, so whether windows can be translucent.
class CompositorWatch : public QObject {
    Q_OBJECT

public:
    explicit CompositorWatch(QObject *parent = nullptr);
    ~CompositorWatch() override;

    [[nodiscard]] bool isRunning() const { return m_running; }

Q_SIGNALS:
    void changed();

private:
    void readEvents();
    void update();

    struct Disconnect {
        void operator()(xcb_connection_t *connection) const;
    };
    std::unique_ptr<xcb_connection_t, Disconnect> m_connection;
    QSocketNotifier *m_notifier = nullptr;
    unsigned m_selection = 0;
    bool m_running = true; // without an X server the surroundings always compose
};

}
