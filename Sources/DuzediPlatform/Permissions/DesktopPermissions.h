#pragma once

#include <QString>

/// What this session lets a program do. Each question is asked anew; none shows anything to the user.
namespace duzedi::DesktopPermissions {

/// Whether pictures of the screen can be had: from the X server, or else from the desktop's portal.
[[nodiscard]] bool canReadScreen();

/// Whether programs tell others what their windows hold.
[[nodiscard]] bool isAccessibilityOn();
/// Programs that run already often notice only when they are started again.
bool switchAccessibilityOn();

/// Opens the settings program of the desktop, if there is one.
bool openDesktopSettings();

}
