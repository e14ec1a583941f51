#include "Appearance/DesktopColorScheme.h"

#include "Appearance/GtkSettings.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QEvent>
#include <QGuiApplication>
#include <QPalette>

#include <private/qguiapplication_p.h>
#include <qpa/qplatformtheme.h>

namespace duzedi {

namespace {

const auto portalService = QStringLiteral("org.freedesktop.portal.Desktop");
const auto portalPath = QStringLiteral("/org/freedesktop/portal/desktop");
const auto portalInterface = QStringLiteral("org.freedesktop.portal.Settings");
const auto appearanceGroup = QStringLiteral("org.freedesktop.appearance");
const auto schemeKey = QStringLiteral("color-scheme");

/// By the theme of GTK's programs, else by the palette that the desktop gives, not the one that this program has set
/// for itself.
bool desktopThemeIsDark()
{
    if (GtkSettings::current().hasDarkTheme)
        return true;
    const auto *theme = QGuiApplicationPrivate::platformTheme();
    if (!theme)
        return false;
    if (theme->appearance() != QPlatformTheme::Appearance::Unknown)
        return theme->appearance() == QPlatformTheme::Appearance::Dark;
    const auto *palette = theme->palette();
    return palette && palette->color(QPalette::Window).lightnessF() < palette->color(QPalette::WindowText).lightnessF();
}

}

DesktopColorScheme::DesktopColorScheme(QObject *parent)
    : QObject(parent)
{
    qApp->installEventFilter(this);
    // Qt connects no slot with a type that it has not heard of, be it its own.
    qDBusRegisterMetaType<QDBusVariant>();
    QDBusConnection::sessionBus().connect(portalService, portalPath, portalInterface, QStringLiteral("SettingChanged"),
                                          this, SLOT(settingChanged(QString, QString, QDBusVariant)));
    askPortal();
    connect(new GtkSettingsWatch(this), &GtkSettingsWatch::changed, this, &DesktopColorScheme::update);
    m_dark = desktopThemeIsDark(); // what changes from here on is told
}

bool DesktopColorScheme::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == qApp && event->type() == QEvent::ThemeChange)
        update();
    return false;
}

void DesktopColorScheme::askPortal()
{
    auto message = QDBusMessage::createMethodCall(portalService, portalPath, portalInterface, QStringLiteral("Read"));
    message << appearanceGroup << schemeKey;
    auto *watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(message, 3000), this);
    connect(watcher, &QDBusPendingCallWatcher::finished, this, [this, watcher] {
        watcher->deleteLater();
        const QDBusPendingReply<QDBusVariant> answer = *watcher;
        if (answer.isValid())
            setPortalValue(answer.value().variant());
    });
}

void DesktopColorScheme::settingChanged(const QString &group, const QString &key, const QDBusVariant &value)
{
    if (group == appearanceGroup && key == schemeKey)
        setPortalValue(value.variant());
}

void DesktopColorScheme::setPortalValue(const QVariant &value)
{
    // "Read" wraps its answer once more than the signal does.
    const QVariant plain = value.canConvert<QDBusVariant>() ? qvariant_cast<QDBusVariant>(value).variant() : value;
    switch (plain.toUInt()) {
    case 1:
        m_portalDark = true;
        break;
    case 2:
        m_portalDark = false;
        break;
    default:
        m_portalDark.reset();
    }
    update();
}

void DesktopColorScheme::update()
{
    const bool dark = m_portalDark.value_or(desktopThemeIsDark());
    if (dark == m_dark)
        return;
    m_dark = dark;
    Q_EMIT changed();
}

}
