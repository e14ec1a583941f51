#pragma once

#include "Controller/Activities.h"

#include <functional>

class QString;

namespace duzedi {

struct AppPreferences;

/// What the flows ask of the program. All on the main thread.
class FlowHost {
public:
    [[nodiscard]] virtual Activities &activities() = 0;
    [[nodiscard]] AppViewState state() { return activities().state(); }

    [[nodiscard]] virtual const AppPreferences &preferences() const = 0;
    /// False when the change couldn't be saved. The user knows by then.
    virtual bool updatePreferences(const std::function<void(AppPreferences &)> &edit) = 0;
    /// For what the program remembers of its own accord.
    virtual void rememberInPreferences(const std::function<void(AppPreferences &)> &edit) = 0;

    /// Runs `begin` when a capture may begin and nothing of our menus is left on the screen. Else the user is told why
    /// not, or sees it.
    virtual void prepareCapture(std::function<void()> begin) = 0;

    virtual void setLastMessage(const QString &message) = 0;
    /// For failures, in words that say what to do.
    virtual void showError(const QString &message) = 0;

protected:
    ~FlowHost() = default;
};

}
