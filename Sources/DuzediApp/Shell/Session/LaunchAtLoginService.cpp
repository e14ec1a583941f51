#include "Shell/Session/LaunchAtLoginService.h"

#include "Shell/Bundle/AppBundle.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

bool LaunchAtLoginService::sync(bool enabled)
{
    const auto result = enabled ? m_entry.write(AppBundle::main().executable) : m_entry.remove();
    if (!result) {
        RuntimeLogger::log(QStringLiteral("launch at login sync failed enabled=%1 error=%2")
                               .arg(QLatin1String(enabled ? "true" : "false"), result.error().text()));
    }
    return result.has_value();
}

}
