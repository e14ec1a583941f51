#include "Session/DebugAutomation.h"

#include <QDBusConnection>

namespace duzedi {

DebugAutomation::DebugAutomation(QObject *parent)
    : QObject(parent)
{
    for (const char *action : {"startScreenshot", "openSettings", "startLongshot"}) {
        m_isRegistered &=
            QDBusConnection::sessionBus().connect({}, {}, QStringLiteral("com.dovetrail.ruzidizo.debug"),
                                                  QLatin1String(action), this, SLOT(handle(QDBusMessage)));
    }
}

void DebugAutomation::handle(const QDBusMessage &message)
{
    Q_EMIT received(message.member());
}

}
