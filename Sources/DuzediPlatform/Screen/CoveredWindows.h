#pragma once

class QWidget;

namespace duzedi {

/// Lets the X server keep the pixels of the windows below some of ours. So these can be left out of a picture, and when
/// they vanish, everything is back at once. Main thread.
class CoveredWindows {
public:
    /// Follows the widget as long as it lives. Does nothing while it covers a whole screen: to keep everything there
    /// would hold it up, so programs have to paint themselves anew when it vanishes.
    static void keepBelow(QWidget *widget);
    [[nodiscard]] static bool areKeptBelow(const QWidget &widget);
};

}
