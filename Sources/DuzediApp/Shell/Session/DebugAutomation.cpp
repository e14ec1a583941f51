#include "Shell/Session/DebugAutomation.h"

#include "Shell/Log/RuntimeLogger.h"

#include <QDBusConnection>

namespace duzedi {

DebugAutomation::DebugAutomation(QObject *parent)
    : QObject(parent)
{
    for (const char *action : {"startScreenshot", "openSettings", "startLongshot"}) {
        QDBusConnection::sessionBus().connect({}, {}, QStringLiteral("com.dovetrail.ruzidizo.debug"),
                                              QLatin1String(action), this, SLOT(handle(QDBusMessage)));
    }
    RuntimeLogger::log(QStringLiteral("debug automation enabled notifications registered"));
}

void DebugAutomation::handle(const QDBusMessage &message)
{
    RuntimeLogger::log(QStringLiteral("debug automation received ") + message.member());
    Q_EMIT received(message.member());
}

}
