#include "Editor/Input/CanvasLog.h"

#include "Editor/Input/CanvasMode.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

void logOpening(const CanvasContent &content, const CanvasState &state)
{
    const auto size = [](const QImage &image) {
        return QStringLiteral("%1x%2").arg(image.width()).arg(image.height());
    };
    const auto windowID = content.captureSource.windowID;
    RuntimeLogger::log(
        QStringLiteral("screenshot editor initialized captureSource=%1 phase=%2 captureRect=%3 "
                       "fullImage=%4 selectionImage=%5")
            .arg(windowID ? QStringLiteral("window(windowID: %1)").arg(*windowID) : QStringLiteral("region"),
                 rawValue(state.phase), selectionLogText(content.captureRect), size(state.fullSnapshotImage),
                 size(state.baseImage)));
}

void logPress(const CanvasState &state, const CanvasPress &press)
{
    const QString name =
        press.button == Qt::LeftButton ? QStringLiteral("mouseDown") : QStringLiteral("rightMouseDown");
    RuntimeLogger::log(QStringLiteral("editor %1 point=%2 clickCount=%3 phase=%4 mode=%5 tool=%6")
                           .arg(name, logText(press.point))
                           .arg(press.clickCount)
                           .arg(rawValue(state.phase), rawValue(state.interactionMode), logText(state.selectedTool)));
}

QString logText(std::optional<AnnotationTool> tool)
{
    return tool ? rawValue(*tool) : QStringLiteral("nil");
}

}
