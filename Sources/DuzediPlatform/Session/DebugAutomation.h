#pragma once

#include <QDBusMessage>
#include <QObject>

namespace duzedi {

/// Lets test programs start actions by signals on the session bus. Exists only when a debug switch allows it.
class DebugAutomation : public QObject {
    Q_OBJECT

public:
    explicit DebugAutomation(QObject *parent = nullptr);

    /// False without a session bus.
    [[nodiscard]] bool isRegistered() const { return m_isRegistered; }

Q_SIGNALS:
    /// "startScreenshot", "openSettings" or "startLongshot".
    void received(const QString &action);

private Q_SLOTS:
    void handle(const QDBusMessage &message);

private:
    bool m_isRegistered = true;
};

}
