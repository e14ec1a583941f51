#pragma once

#include <QString>

namespace duzedi {

/// Has the desktop show a message beside its other ones. False when it shows none. Answers at the latest after a
/// second. From any thread.
bool showNotification(const QString &title, const QString &text);

}
