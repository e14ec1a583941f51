#pragma once

#include <QString>

namespace duzedi {

/// Has the desktop show a message beside its other ones. Returns when it is on its way, at the latest after a second.
void showNotification(const QString &title, const QString &text);

}
