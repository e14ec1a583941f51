#include "Editor/Input/ClosingGuard.h"

#include "Editor/Input/CanvasLog.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi::ClosingGuard {

bool isYoung(std::chrono::milliseconds elapsed)
{
    using namespace std::chrono_literals;
    return elapsed < 350ms;
}

bool hasActiveMouseGesture(const CanvasState &state)
{
    return !state.selectionInteraction.isNone() || !state.interaction.isNone();
}

bool allowsClosingActionFromUserInput(const CanvasState &state, const QString &source,
                                      std::chrono::milliseconds elapsed)
{
    if (isYoung(elapsed)) {
        RuntimeLogger::log(QStringLiteral("screenshot editor suppressed initial closing action source=%1 elapsedMs=%2")
                               .arg(source)
                               .arg(elapsed.count()));
        return false;
    }
    const bool isKeyboard = source == QLatin1String("hotkey") || source == QLatin1String("keyDown");
    if (!isKeyboard || (state.phase == EditorPhase::annotating && !hasActiveMouseGesture(state)))
        return true;
    RuntimeLogger::log(
        QStringLiteral("screenshot editor suppressed keyboard closing action source=%1 elapsedMs=%2 phase=%3 "
                       "activeMouseGesture=%4")
            .arg(source)
            .arg(elapsed.count())
            .arg(rawValue(state.phase), logText(hasActiveMouseGesture(state))));
    return false;
}

}
