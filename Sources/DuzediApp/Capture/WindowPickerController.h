#pragma once

#include "Capture/CapturedWindowInfo.h"

#include <functional>
#include <memory>
#include <vector>

class QDialog;

namespace duzedi {

/// The window in which a window is chosen for a recording. Its title bar's button only hides it;
/// everything else is reported, and the owner decides what follows.
class WindowPickerController {
public:
    WindowPickerController(const std::vector<CapturedWindowInfo> &windows,
                           std::function<void(const CapturedWindowInfo &)> onSelect, std::function<void()> onCancel);
    ~WindowPickerController();

    void showWindow();
    [[nodiscard]] QDialog &window() const { return *m_window; }

private:
    std::unique_ptr<QDialog> m_window;
};

}
