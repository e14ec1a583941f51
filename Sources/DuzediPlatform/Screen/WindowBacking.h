#pragma once

#include "X11/XConnection.h"

#include <vector>

namespace duzedi {

/// Where no compositing manager runs, the X server forgets what a window covers. On request it keeps the pixels of
/// single windows, which costs memory and slows their programs down. From any thread.
class WindowBacking {
public:
    static void keep(const std::vector<XWindow> &frames);
    /// Returns when they have painted what was covered until now. False when the server can't keep anything.
    [[nodiscard]] static bool settle(const std::vector<XWindow> &frames);
    /// Ends it for those that weren't asked for lately. False when none is left.
    static bool release();
};

}
