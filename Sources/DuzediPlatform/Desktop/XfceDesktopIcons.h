#pragma once

#include "Desktop/DesktopVisibilitySystem.h"

namespace duzedi {

/// Xfce has no icons (0), those of minimised windows (1) or those of files (2).
class XfceDesktopIcons : public DesktopVisibilitySystem {
public:
    explicit XfceDesktopIcons(UserDefaults &memory);

    std::optional<bool> desktopIconsPreference() override;
    bool setDesktopIconsPreference(bool shown) override;

private:
    [[nodiscard]] static std::optional<int> style();

    UserDefaults &m_memory; // of the style before the icons were hidden
};

}
