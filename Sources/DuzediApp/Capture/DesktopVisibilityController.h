#pragma once

#include "Desktop/DesktopVisibilitySystem.h"

#include <QUuid>

#include <functional>
#include <memory>
#include <optional>
#include <set>

namespace duzedi {

enum class DesktopIconsState { visible, hidden };

/// Hides the icons on the desktop while a capture asks for it, and puts them back as they were:
/// after the last capture, when the program ends, and at its next start when it crashed.
/// A change lets the desktop repaint before it returns; events are handled meanwhile. Main thread.
class DesktopVisibilityController {
public:
    struct SessionToken {
        QUuid id;

        bool operator==(const SessionToken &) const = default;
    };

    DesktopVisibilityController(std::unique_ptr<DesktopVisibilitySystem> system, UserDefaults &defaults,
                                std::function<void()> settle = letDesktopRepaint);
    ~DesktopVisibilityController();

    /// Visible where the desktop has no such setting.
    [[nodiscard]] DesktopIconsState currentDesktopIconsState() const;

    [[nodiscard]] SessionToken beginAutomaticHide();
    /// Ignores a token that has ended already.
    void endAutomaticHide(const SessionToken &token);
    /// The user's own choice. It outlasts the captures that run now.
    void setDesktopIconsState(DesktopIconsState state);

private:
    static void letDesktopRepaint();
    void apply(DesktopIconsState state);
    void setRestorationState(DesktopIconsState state);

    std::unique_ptr<DesktopVisibilitySystem> m_system;
    UserDefaults &m_defaults;
    std::function<void()> m_settle;
    std::set<QUuid> m_automaticTokens;
    std::optional<DesktopIconsState> m_restorationState; // while there are tokens, where the desktop can hide icons
};

}
