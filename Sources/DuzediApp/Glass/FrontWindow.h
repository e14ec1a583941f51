#pragma once

class QWidget;

namespace duzedi {

/// Shows a window that the user has asked for, in front of all others, on the workspace where the user is, and with the
/// keyboard.
void bringToFront(QWidget &window);

}
