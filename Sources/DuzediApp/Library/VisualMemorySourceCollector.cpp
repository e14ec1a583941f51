#include "Library/VisualMemorySourceCollector.h"

#include "Capture/WindowEnumerator.h"
#include "Windows/ProgramWindows.h"

#include <QCoreApplication>

#include <algorithm>

namespace duzedi::VisualMemorySourceCollector {

namespace {

bool isRuzidizo(const ProgramWindow &window)
{
    return window.pid == static_cast<int>(QCoreApplication::applicationPid())
        || window.program.contains(QLatin1String("ruzidizo"), Qt::CaseInsensitive);
}

std::optional<QString> filled(const QString &text)
{
    return text.isEmpty() ? std::nullopt : std::optional(text);
}

}

VisualMemorySource currentSource()
{
    std::vector<ProgramWindow> windows = programWindows();
    std::erase_if(windows, isRuzidizo);
    if (windows.empty())
        return {};
    // Without the keyboard, the window on top is the one that was used last.
    const auto active = std::find_if(windows.begin(), windows.end(),
                                     [id = activeWindow()](const ProgramWindow &window) { return window.id == id; });
    const ProgramWindow &source = active == windows.end() ? windows.front() : *active;
    return {filled(source.program), filled(source.title), std::nullopt};
}

VisualMemorySource sourceForSelection(const ScreenSelectionResult &selection, const VisualMemorySource &fallback)
{
    const auto windows = WindowEnumerator().capturableWindows(QCoreApplication::applicationPid());
    const auto find = [&](const auto &isWanted) { return std::find_if(windows.begin(), windows.end(), isWanted); };
    auto window =
        find([&](const CapturedWindowInfo &candidate) { return candidate.id == selection.captureSource.windowID; });
    if (window == windows.end()) {
        const Point middle = selection.rect.center();
        window = find([&](const CapturedWindowInfo &candidate) { return candidate.bounds.contains(middle); });
    }
    if (window == windows.end())
        return fallback;
    return {filled(window->ownerName), filled(window->title), std::nullopt};
}

}
