#pragma once

#include "X11/XConnection.h"

#include <set>

class QWidget;

namespace duzedi {

/// The windows of this program that are in no picture of the screen. Any thread may ask for them.
class NeverCapturedWindows {
public:
    /// Follows the widget as long as it lives. Main thread.
    static void add(QWidget *widget);
    [[nodiscard]] static bool contains(const QWidget &widget);
    [[nodiscard]] static std::set<XWindow> windows();
};

}
