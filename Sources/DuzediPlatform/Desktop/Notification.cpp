#include "Desktop/Notification.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QVariantMap>

namespace duzedi {

bool showNotification(const QString &title, const QString &text)
{
    const QString service = QStringLiteral("org.freedesktop.Notifications");
    auto message = QDBusMessage::createMethodCall(service, QStringLiteral("/org/freedesktop/Notifications"), service,
                                                  QStringLiteral("Notify"));
    constexpr uint replacesNone = 0;
    constexpr int usualTime = -1;
    const QString icon = QStringLiteral("ruzidizo");
    message.setArguments({QStringLiteral("Ruzidizo"), replacesNone, icon, title, text, QStringList(),
                          QVariantMap{{QStringLiteral("desktop-entry"), icon}}, usualTime});
    constexpr int patience = 1000; // milliseconds
    return QDBusConnection::sessionBus().call(message, QDBus::Block, patience).type() == QDBusMessage::ReplyMessage;
}

}
