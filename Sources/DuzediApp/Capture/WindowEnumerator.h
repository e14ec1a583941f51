#pragma once

#include "Capture/CapturedWindowInfo.h"
#include "Screen/ScreenSpace.h"

#include <vector>

namespace duzedi {

/// Lists the windows that can be captured, front to back. It must be created on the main thread; its functions may be
/// called on any.
class WindowEnumerator {
public:
    explicit WindowEnumerator(ScreenSpace space = ScreenSpace::current());

    /// Without the windows of the process `excluding`, as a rule this one.
    [[nodiscard]] std::vector<CapturedWindowInfo> capturableWindows(qint64 excluding) const;
    [[nodiscard]] std::optional<CapturedWindowInfo> frontmostWindow(Point global, qint64 excluding) const;

    /// The screen that shows most of a window; null without any screen.
    [[nodiscard]] const ScreenInfo *bestScreen(const Rect &windowBounds) const;
    /// The part of a window that a screen shows, in whole points; empty when it shows none.
    [[nodiscard]] static Rect captureRect(const Rect &windowBounds, const Rect &screenFrame);

private:
    [[nodiscard]] std::vector<CapturedWindowInfo> systemWindows(qint64 excluding) const;

    ScreenSpace m_space;
    QString m_unknownProgram; // texts are read on the main thread
};

}
