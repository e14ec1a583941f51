#include "Shell/Session/DebugAutomation.h"

#include "Shell/Log/RuntimeLogger.h"

#include <QDBusConnection>

namespace duzedi {

DebugAutomation::DebugAutomation(QObject *parent)
    : QObject(parent)
{
    bool isRegistered = true;
    for (const char *action : {"startScreenshot", "openSettings", "startLongshot"}) {
        isRegistered &= QDBusConnection::sessionBus().connect({}, {}, QStringLiteral("com.dovetrail.ruzidizo.debug"),
                                                              QLatin1String(action), this, SLOT(handle(QDBusMessage)));
    }
    RuntimeLogger::log(isRegistered ? QStringLiteral("debug automation enabled notifications registered")
                                    : QStringLiteral("debug automation failed error=no session bus"));
}

void DebugAutomation::handle(const QDBusMessage &message)
{
    RuntimeLogger::log(QStringLiteral("debug automation received ") + message.member());
    Q_EMIT received(message.member());
}

}
