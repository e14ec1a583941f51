#include "Permissions/DesktopPermissions.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVariant>
#include <QGuiApplication>
#include <QProcess>
#include <QScreen>

#include <array>
#include <cstdlib>
#include <memory>

#include <xcb/xcb.h>

namespace duzedi::DesktopPermissions {

namespace {

// A service that hangs must not hold up the program's start.
constexpr int answerLimit = 1000; // milliseconds

struct Property {
    const char *service;
    const char *path;
    const char *interface;
    const char *name;
    bool startsService; // asking alone starts the service
};

constexpr Property accessibilityEnabled{"org.a11y.Bus", "/org/a11y/bus", "org.a11y.Status", "IsEnabled", false};
constexpr Property portalScreenshots{"org.freedesktop.portal.Desktop", "/org/freedesktop/portal/desktop",
                                     "org.freedesktop.portal.Screenshot", "version", true};

QDBusMessage propertyCall(const Property &property, const char *method, const QVariantList &more = {})
{
    QDBusMessage call =
        QDBusMessage::createMethodCall(QLatin1String(property.service), QLatin1String(property.path),
                                       QStringLiteral("org.freedesktop.DBus.Properties"), QLatin1String(method));
    call.setArguments(QVariantList{QString::fromLatin1(property.interface), QString::fromLatin1(property.name)} + more);
    return call;
}

QVariant read(const Property &property)
{
    QDBusMessage call = propertyCall(property, "Get");
    call.setAutoStartService(property.startsService);
    const QDBusMessage answer = QDBusConnection::sessionBus().call(call, QDBus::Block, answerLimit);
    return answer.type() == QDBusMessage::ReplyMessage ? answer.arguments().value(0).value<QDBusVariant>().variant()
                                                       : QVariant();
}

/// In a Wayland session the X server is only a guest: its root window stays black.
bool isXServerAGuest(xcb_connection_t *connection)
{
    const std::unique_ptr<xcb_query_extension_reply_t, decltype(&std::free)> reply{
        xcb_query_extension_reply(connection, xcb_query_extension(connection, 8, "XWAYLAND"), nullptr), &std::free};
    // Older servers show it only in the names of their screens.
    const QScreen *screen = QGuiApplication::primaryScreen();
    return (reply && reply->present) || (screen && screen->name().startsWith(QLatin1String("XWAYLAND")));
}

bool canReadRootWindow()
{
    const auto *x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    return x11 && !xcb_connection_has_error(x11->connection()) && !isXServerAGuest(x11->connection());
}

struct SettingsProgram {
    const char *desktop; // as in XDG_CURRENT_DESKTOP
    const char *program;
};
constexpr std::array settingsPrograms{
    SettingsProgram{"GNOME", "gnome-control-center"},  SettingsProgram{"KDE", "systemsettings"},
    SettingsProgram{"XFCE", "xfce4-settings-manager"}, SettingsProgram{"X-Cinnamon", "cinnamon-settings"},
    SettingsProgram{"MATE", "mate-control-center"},    SettingsProgram{"LXQt", "lxqt-config"}};

}

bool canReadScreen()
{
    return canReadRootWindow() || read(portalScreenshots).isValid();
}

bool isAccessibilityOn()
{
    return read(accessibilityEnabled).toBool();
}

bool switchAccessibilityOn()
{
    const QVariant on = QVariant::fromValue(QDBusVariant(true));
    QDBusConnection::sessionBus().call(propertyCall(accessibilityEnabled, "Set", {on}), QDBus::Block, answerLimit);
    return isAccessibilityOn();
}

bool openDesktopSettings()
{
    const QList<QByteArray> desktops = qgetenv("XDG_CURRENT_DESKTOP").split(':');
    for (const SettingsProgram &settings : settingsPrograms) {
        if (desktops.contains(settings.desktop))
            return QProcess::startDetached(QString::fromLatin1(settings.program), {});
    }
    return false;
}

}
