#include "Selection/SelectionTargetScreen.h"

#include "Selection/SelectionOverlayConfiguration.h"

#include <algorithm>

namespace duzedi {

namespace {

const ScreenInfo *screenShowing(const CapturedWindowInfo &window, const ScreenSpace &space)
{
    const ScreenInfo *screen = space.screenFor(window.bounds);
    return screen && screen->frame.intersects(window.bounds) ? screen : nullptr;
}

}

const ScreenInfo *selectionTargetScreen(const SelectionOverlayConfiguration &configuration, const ScreenSpace &space,
                                        Point pointer,
                                        const std::function<std::vector<CapturedWindowInfo>()> &listWindows)
{
    for (const ScreenInfo &screen : space.screens()) {
        if (screen.frame == configuration.preferredScreenFrame)
            return &screen;
    }
    if (const ScreenInfo *screen = space.screenAt(pointer))
        return screen;

    const std::vector<CapturedWindowInfo> windows = listWindows();
    const QString wantedName = configuration.preferredScreenAppName.trimmed().toLower();
    const auto wanted = std::find_if(windows.begin(), windows.end(), [&](const CapturedWindowInfo &window) {
        return !wantedName.isEmpty() && window.ownerName.trimmed().toLower() == wantedName;
    });
    for (const auto window : {wanted, windows.begin()}) {
        if (const ScreenInfo *screen = window == windows.end() ? nullptr : screenShowing(*window, space))
            return screen;
    }
    return space.primary();
}

}
