#pragma once

#include <QObject>

#include <memory>

namespace duzedi {

class XEventWatch;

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
    void update();

    std::unique_ptr<XEventWatch> m_events; // null without an X server
    bool m_running = true; // without an X server the surroundings always compose
};

}
