#include "Desktop/DesktopOverview.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVariant>

namespace duzedi {

void leaveDesktopOverview()
{
    const QString shell = QStringLiteral("org.gnome.Shell");
    auto message =
        QDBusMessage::createMethodCall(shell, QStringLiteral("/org/gnome/Shell"),
                                       QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Set"));
    message.setArguments({shell, QStringLiteral("OverviewActive"), QVariant::fromValue(QDBusVariant(false))});
    message.setAutoStartService(false);
    QDBusConnection::sessionBus().send(message); // other desktops have nobody who would answer
}

}
