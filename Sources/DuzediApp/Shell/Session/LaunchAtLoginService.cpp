#include "Shell/Session/LaunchAtLoginService.h"

#include "Shell/Bundle/AppBundle.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

bool LaunchAtLoginService::sync(bool enabled)
{
    const auto logFailure = [enabled](const QString &error) {
        RuntimeLogger::log(
            QStringLiteral("launch at login sync failed enabled=%1 error=%2").arg(logText(enabled), error));
        return false;
    };
    const AppBundle &bundle = AppBundle::main();
    if (enabled && !bundle.isInstalled())
        return logFailure(QStringLiteral("the program is not installed"));
    const auto result = enabled ? m_entry.write(bundle.executable) : m_entry.remove();
    return result || logFailure(result.error().text());
}

}
