#pragma once

#include "Values/AppViewState.h"

#include <functional>
#include <memory>

namespace duzedi {

/// Lasts as long as its last copy.
using Activity = std::shared_ptr<const void>;

/// What the program is doing, and what it shows of that: the newest activity that still lasts. So the end of one never
/// hides another that began meanwhile.
class Activities {
public:
    Activities();
    ~Activities();
    Activities(const Activities &) = delete;
    Activities &operator=(const Activities &) = delete;

    /// Called when there may be something else to show.
    void setChanged(std::function<void()> report);

    /// A recording tells how it is stopped.
    [[nodiscard]] Activity begin(AppViewState state, std::function<void()> stop = {});
    /// What there is to show while nothing goes on, until something new begins.
    void rest(AppViewState state);

    [[nodiscard]] AppViewState state() const;

    // The status icon belongs to a recording, whatever began after it.
    [[nodiscard]] AppViewState iconState() const;
    [[nodiscard]] bool isRecording() const;
    void stopRecording() const;

private:
    struct Begun;
    struct Living;
    std::shared_ptr<Living> m_living;
};

}
