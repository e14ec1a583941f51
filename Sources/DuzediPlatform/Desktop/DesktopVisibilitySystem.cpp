#include "Desktop/DesktopVisibilitySystem.h"

#include "Desktop/SettingsDesktopIcons.h"
#include "Desktop/XfceDesktopIcons.h"

#include <QStringList>

namespace duzedi {

namespace {

class NoDesktopIcons : public DesktopVisibilitySystem {
public:
    std::optional<bool> desktopIconsPreference() override { return std::nullopt; }
    bool setDesktopIconsPreference(bool) override { return false; }
};

}

std::unique_ptr<DesktopVisibilitySystem> DesktopVisibilitySystem::ofThisDesktop(UserDefaults &memory)
{
    const QStringList desktops = qEnvironmentVariable("XDG_CURRENT_DESKTOP").toUpper().split(u':');
    if (desktops.contains(u"XFCE"))
        return std::make_unique<XfceDesktopIcons>(memory);
    if (desktops.contains(u"MATE"))
        return std::make_unique<SettingsDesktopIcons>("org.mate.background", "show-desktop-icons");
    if (desktops.contains(u"X-CINNAMON"))
        return std::make_unique<SettingsDesktopIcons>("org.nemo.desktop", "show-desktop-icons");
    return std::make_unique<NoDesktopIcons>();
}

}
