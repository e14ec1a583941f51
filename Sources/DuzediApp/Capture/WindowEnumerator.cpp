#include "Capture/WindowEnumerator.h"

#include "Capture/DebugCaptureHelper.h"
#include "Screen/NeverCapturedWindows.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Windows/ProgramWindows.h"

#include <algorithm>

namespace duzedi {

namespace {

constexpr double leastSide = 120;

}

WindowEnumerator::WindowEnumerator(ScreenSpace space)
    : m_space(std::move(space))
    , m_unknownProgram(text(L10nKey::windowPickerUnknownApp))
{
}

std::vector<CapturedWindowInfo> WindowEnumerator::capturableWindows(qint64 excluding) const
{
    if (auto windows = DebugCaptureHelper::shared().windows(excluding, m_space))
        return *windows;
    return systemWindows(excluding);
}

std::vector<CapturedWindowInfo> WindowEnumerator::systemWindows(qint64 excluding) const
{
    std::vector<CapturedWindowInfo> result;
    for (const ProgramWindow &window : programWindows(NeverCapturedWindows::windows())) {
        const Rect bounds = m_space.fromPixels(window.pixels);
        if (window.pid == excluding || bounds.width < leastSide || bounds.height < leastSide)
            continue;
        QString owner = window.program.trimmed();
        if (owner.isEmpty())
            owner = m_unknownProgram;
        const QString title = window.title.trimmed();
        result.push_back({window.id, title.isEmpty() ? owner : title, owner, window.pid, bounds,
                          window.isInFullView ? window.pixels : QRect()});
    }
    return result;
}

std::optional<CapturedWindowInfo> WindowEnumerator::frontmostWindow(Point global, qint64 excluding) const
{
    const auto windows = capturableWindows(excluding);
    const auto found = std::find_if(windows.begin(), windows.end(),
                                    [&](const CapturedWindowInfo &window) { return window.bounds.contains(global); });
    return found == windows.end() ? std::nullopt : std::optional(*found);
}

const ScreenInfo *WindowEnumerator::bestScreen(const Rect &windowBounds) const
{
    return m_space.screenFor(windowBounds);
}

Rect WindowEnumerator::captureRect(const Rect &windowBounds, const Rect &screenFrame)
{
    return windowBounds.intersection(screenFrame).integral();
}

}
