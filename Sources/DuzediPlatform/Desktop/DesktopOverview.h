#pragma once

namespace duzedi {

/// Has GNOME show the desktop again where it shows an overview of all windows, which covers every new window of ours.
void leaveDesktopOverview();

}
