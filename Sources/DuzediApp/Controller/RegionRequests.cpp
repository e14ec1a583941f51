#include "Controller/RegionRequests.h"

#include "Controller/FlowHost.h"
#include "Library/VisualMemorySourceCollector.h"
#include "Preferences/AppPreferences.h"
#include "Selection/SelectionOverlayCoordinator.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QPointer>
#include <QTimer>

namespace duzedi {

struct RegionRequests::Open {
    Request request;
    VisualMemorySource source;
    Activity activity;
    std::shared_ptr<const void> hiddenIcons;
};

RegionRequests::RegionRequests(FlowHost &host, SelectionOverlayCoordinator &overlay,
                               DesktopVisibilityController &desktop)
    : m_host(host)
    , m_overlay(overlay)
    , m_desktop(desktop)
{
}

RegionRequests::~RegionRequests() = default;

void RegionRequests::begin(Request request)
{
    if (m_open) {
        RuntimeLogger::log(QStringLiteral("selection start ignored reason=activeSelection"));
        return;
    }
    const auto open = std::make_shared<Open>();
    m_open = open;
    open->source = VisualMemorySourceCollector::currentSource();
    open->activity = m_host.activities().begin(request.state);
    open->request = std::move(request);
    // Lets the desktop repaint, and handles events meanwhile: the user may cancel and begin anew before it returns.
    if (open->request.hidesDesktopIcons)
        open->hiddenIcons = hideDesktopIcons();
    if (m_open == open)
        openOverlay();
}

void RegionRequests::openOverlay()
{
    const AppPreferences &preferences = m_host.preferences();
    SelectionOverlayConfiguration configuration = m_open->request.overlay;
    configuration.showsCrosshair = preferences.selectionAssistant.showsCrosshair;
    configuration.showsMagnifier = preferences.selectionAssistant.showsMagnifier;
    configuration.appearanceMode = preferences.visualAppearanceMode;
    m_overlay.beginSelection(
        configuration,
        [this, open = std::weak_ptr(m_open)](const ScreenSelectionResult &selection) {
            if (!m_open || m_open != open.lock()) // cancelled while its picture was taken
                return;
            const auto ended = std::exchange(m_open, nullptr);
            ended->request.selected({selection,
                                     VisualMemorySourceCollector::sourceForSelection(selection, ended->source),
                                     std::move(ended->hiddenIcons)});
        },
        [this] {
            RuntimeLogger::log(QStringLiteral("selection cancelled"));
            const auto ended = std::exchange(m_open, nullptr);
            ended->request.cancelled();
        });
}

void RegionRequests::cancel()
{
    if (!m_open)
        return;
    m_overlay.closeActiveSelection(QStringLiteral("selection cancelled reason=hotkey"));
    const auto ended = std::exchange(m_open, nullptr);
    ended->request.cancelled();
}

std::shared_ptr<const void> RegionRequests::hideDesktopIcons()
{
    const auto token = m_desktop.beginAutomaticHide();
    // Later, since the desktop takes its time; and when the next selection has begun by then, they stay away.
    return {nullptr, [this, guard = QPointer(this), token](const void *) {
                if (guard)
                    QTimer::singleShot(0, this, [this, token] { m_desktop.endAutomaticHide(token); });
            }};
}

}
