#pragma once

#include <QDBusMessage>
#include <QString>

#include <string>

using GSettings = struct _GSettings;

namespace duzedi {

// Where desktops keep their settings. Safe on any thread.

/// To be given back with `g_object_unref`. Null where the desktop's schema isn't installed or lacks the key.
[[nodiscard]] GSettings *openGSettings(const char *schema, const std::string &key);
/// Empty where there is none.
[[nodiscard]] QString gsettingsText(const char *schema, const char *key);

/// Asks Xfce's settings service about its desktop.
[[nodiscard]] QDBusMessage callXfceDesktop(const QString &method, const QString &property,
                                           const QVariantList &more = {});

}
