#pragma once

namespace duzedi {

/// Asks the X server to keep the pixels of every window, also of what others cover.
/// Where a compositing manager runs it has done so already. Lasts as long as the process.
class WindowBacking {
public:
    /// False when the server cannot. The first call returns at once; `settle` waits until windows
    /// that were covered until then have painted themselves.
    static bool start();
    static bool settle();
};

}
