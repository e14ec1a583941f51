#include "Desktop/DesktopSettings.h"

#include <QDBusConnection>

#include <gio/gio.h>

namespace duzedi {

GSettings *openGSettings(const char *schema, const std::string &key)
{
    // Looked up first: GLib ends the whole program over a schema or key that isn't there.
    GSettingsSchemaSource *source = g_settings_schema_source_get_default();
    GSettingsSchema *found = source ? g_settings_schema_source_lookup(source, schema, true) : nullptr;
    if (!found)
        return nullptr;
    GSettings *settings =
        g_settings_schema_has_key(found, key.c_str()) ? g_settings_new_full(found, nullptr, nullptr) : nullptr;
    g_settings_schema_unref(found);
    return settings;
}

QString gsettingsText(const char *schema, const char *key)
{
    GSettings *settings = openGSettings(schema, key);
    if (!settings)
        return {};
    GVariant *value = g_settings_get_value(settings, key);
    const QString text = g_variant_is_of_type(value, G_VARIANT_TYPE_STRING)
        ? QString::fromUtf8(g_variant_get_string(value, nullptr))
        : QString();
    g_variant_unref(value);
    g_object_unref(settings);
    return text;
}

QDBusMessage callXfceDesktop(const QString &method, const QString &property, const QVariantList &more)
{
    constexpr int answerMilliseconds = 1000;
    QDBusMessage message =
        QDBusMessage::createMethodCall(QStringLiteral("org.xfce.Xfconf"), QStringLiteral("/org/xfce/Xfconf"),
                                       QStringLiteral("org.xfce.Xfconf"), method);
    message << QStringLiteral("xfce4-desktop") << property;
    for (const QVariant &argument : more)
        message << argument;
    return QDBusConnection::sessionBus().call(message, QDBus::Block, answerMilliseconds);
}

}
