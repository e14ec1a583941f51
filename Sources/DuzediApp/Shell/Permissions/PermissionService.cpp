#include "Shell/Permissions/PermissionService.h"

#include "Permissions/DesktopPermissions.h"
#include "Shell/Bundle/AppBundle.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

namespace {

/// Where the program runs from tells which of several installations a log line is about.
void logWithPath(const QString &message)
{
    RuntimeLogger::log(message + QStringLiteral(" bundlePath=") + AppBundle::main().resources);
}

}

AppPermissionSnapshot PermissionService::snapshot() const
{
    return {hasActualScreenRecordingAccess(), DesktopPermissions::isAccessibilityOn()};
}

bool PermissionService::hasActualScreenRecordingAccess() const
{
    const bool granted = DesktopPermissions::canReadScreen();
    logWithPath(QStringLiteral("hasActualScreenRecordingAccess=") + logText(granted));
    return granted;
}

bool PermissionService::hasScreenRecordingAccess() const
{
    if (DesktopPermissions::canReadScreen()) {
        logWithPath(QStringLiteral("hasScreenRecordingAccess=true via preflight"));
        return true;
    }
    const bool bypassed = AppBundle::main().bypassesScreenRecordingPermission();
    logWithPath(bypassed ? QStringLiteral("hasScreenRecordingAccess=true via debugBypass")
                         : QStringLiteral("hasScreenRecordingAccess=false"));
    return bypassed;
}

bool PermissionService::requestAccess(AppPermission permission)
{
    if (permission == AppPermission::screenRecording) {
        // There is nobody to ask: the session either shows the screen or doesn't.
        const bool granted = hasActualScreenRecordingAccess();
        if (!granted)
            RuntimeLogger::log(QStringLiteral("requestActualScreenRecordingAccess result=false"));
        return granted;
    }
    if (DesktopPermissions::isAccessibilityOn())
        return true;
    const bool granted = DesktopPermissions::switchAccessibilityOn();
    RuntimeLogger::log(QStringLiteral("requestAccessibilityAccess result=") + logText(granted));
    return granted;
}

void PermissionService::openPrivacySettings(AppPermission permission)
{
    RuntimeLogger::log(QStringLiteral("openPrivacySettings permission=") + rawValue(permission));
    DesktopPermissions::openDesktopSettings();
}

}
