#pragma once

#include "Support/WaitUntil.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCall>
#include <QDBusVariant>
#include <QObject>

#include <gtest/gtest.h>

#include <utility>

namespace duzedi::testing {

/// A panel that takes icons over D-Bus. It lives in this process, but speaks to the program as another would.
class Panel : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.kde.StatusNotifierWatcher")
    Q_PROPERTY(bool IsStatusNotifierHostRegistered READ hasHost CONSTANT)

public:
    Panel()
        : m_bus(QDBusConnection::connectToBus(QDBusConnection::SessionBus, "panel"))
    {
        m_bus.registerObject("/StatusNotifierWatcher", this,
                             QDBusConnection::ExportAllSlots | QDBusConnection::ExportAllProperties);
        m_bus.registerService("org.kde.StatusNotifierWatcher");
    }
    ~Panel() override { QDBusConnection::disconnectFromBus("panel"); }

    [[nodiscard]] bool hasHost() const { return true; }

    /// As after a click on the icon. Returns when the program has heard of it.
    void call(const char *method)
    {
        auto message =
            QDBusMessage::createMethodCall(item, "/StatusNotifierItem", "org.kde.StatusNotifierItem", method);
        message.setArguments({0, 0});
        m_bus.asyncCall(message);
        const QDBusPendingCall next = m_bus.asyncCall(
            QDBusMessage::createMethodCall(item, "/StatusNotifierItem", "org.freedesktop.DBus.Properties", "Get")
            << "org.kde.StatusNotifierItem"
            << "Id");
        EXPECT_TRUE(waitUntil([&] { return next.isFinished(); }));
    }
    void choose(int entry)
    {
        auto message =
            QDBusMessage::createMethodCall(item, "/StatusNotifierItem/Menu", "com.canonical.dbusmenu", "Event");
        message.setArguments({entry, "clicked", QVariant::fromValue(QDBusVariant(0)), 0U});
        m_bus.asyncCall(
            QDBusMessage::createMethodCall(item, "/StatusNotifierItem/Menu", "com.canonical.dbusmenu", "AboutToShow")
            << 0);
        m_bus.asyncCall(message);
    }
    void loseIcon()
    {
        auto message = QDBusMessage::createSignal("/StatusNotifierWatcher", "org.kde.StatusNotifierWatcher",
                                                  "StatusNotifierItemUnregistered");
        m_bus.send(message << std::exchange(item, {}));
    }

    QString item;

public Q_SLOTS:
    void RegisterStatusNotifierItem(const QString &service) { item = service; }

private:
    QDBusConnection m_bus;
};

}
