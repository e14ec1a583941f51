#pragma once

#include <memory>
#include <optional>

namespace duzedi {

class UserDefaults;

/// The desktop's own setting for the icons on it.
class DesktopVisibilitySystem {
public:
    virtual ~DesktopVisibilitySystem() = default;

    /// Absent where the desktop has no such setting, or doesn't answer.
    [[nodiscard]] virtual std::optional<bool> desktopIconsPreference() = 0;
    /// The desktop follows at once. False when it didn't take the setting.
    virtual bool setDesktopIconsPreference(bool shown) = 0;

    /// For the desktop that runs. `memory` keeps what a plain yes or no would lose.
    [[nodiscard]] static std::unique_ptr<DesktopVisibilitySystem> ofThisDesktop(UserDefaults &memory);
};

}
