#include "Capture/DesktopVisibilityController.h"

#include "Shell/Log/RuntimeLogger.h"
#include "Storage/UserDefaults.h"

#include <QEventLoop>
#include <QTimer>

#include <utility>

namespace duzedi {

namespace {

constexpr int repaintMilliseconds = 350;
/// Present only while the icons are hidden for a capture. A crash leaves it behind, and a desktop that didn't answer.
const QString restorationKey = QStringLiteral("ruzidizo.desktopIcons.visibleBeforeCapture");

}

DesktopVisibilityController::DesktopVisibilityController(std::unique_ptr<DesktopVisibilitySystem> system,
                                                         UserDefaults &defaults, std::function<void()> settle)
    : m_system(std::move(system))
    , m_defaults(defaults)
    , m_settle(std::move(settle))
{
    const auto visible = m_defaults.boolean(restorationKey);
    if (visible && m_system->setDesktopIconsPreference(*visible)) {
        RuntimeLogger::log(QStringLiteral("desktop visibility restored after an unfinished capture"));
        m_defaults.remove(restorationKey);
    }
}

DesktopVisibilityController::~DesktopVisibilityController()
{
    if (m_restorationState && m_system->setDesktopIconsPreference(*m_restorationState == DesktopIconsState::visible))
        m_defaults.remove(restorationKey);
}

DesktopIconsState DesktopVisibilityController::currentDesktopIconsState() const
{
    return m_system->desktopIconsPreference().value_or(true) ? DesktopIconsState::visible : DesktopIconsState::hidden;
}

DesktopVisibilityController::SessionToken DesktopVisibilityController::beginAutomaticHide()
{
    const SessionToken token{QUuid::createUuid()};
    if (m_automaticTokens.empty()) {
        const auto notRestored = m_defaults.boolean(restorationKey);
        if (const auto visible = notRestored ? notRestored : m_system->desktopIconsPreference())
            setRestorationState(*visible ? DesktopIconsState::visible : DesktopIconsState::hidden);
    }
    m_automaticTokens.insert(token.id);
    if (m_restorationState)
        apply(DesktopIconsState::hidden);
    else
        RuntimeLogger::log(QStringLiteral("desktop visibility unchanged reason=noSuchSetting"));
    return token;
}

void DesktopVisibilityController::endAutomaticHide(const SessionToken &token)
{
    if (m_automaticTokens.erase(token.id) == 0 || !m_automaticTokens.empty())
        return;
    if (const auto state = std::exchange(m_restorationState, std::nullopt))
        apply(*state);
}

void DesktopVisibilityController::setDesktopIconsState(DesktopIconsState state)
{
    if (!m_automaticTokens.empty())
        setRestorationState(state);
    apply(state);
}

void DesktopVisibilityController::apply(DesktopIconsState state)
{
    const bool visible = state == DesktopIconsState::visible;
    if (m_system->desktopIconsPreference() != visible) {
        if (!m_system->setDesktopIconsPreference(visible)) {
            RuntimeLogger::log(QStringLiteral("desktop visibility unchanged reason=refused"));
            return;
        }
        m_settle();
    }
    if (m_automaticTokens.empty()) // a new capture may have begun while the desktop repainted
        m_defaults.remove(restorationKey);
}

void DesktopVisibilityController::setRestorationState(DesktopIconsState state)
{
    m_restorationState = state;
    m_defaults.set(restorationKey, state == DesktopIconsState::visible);
}

void DesktopVisibilityController::letDesktopRepaint()
{
    QEventLoop loop;
    QTimer::singleShot(repaintMilliseconds, &loop, &QEventLoop::quit);
    loop.exec();
}

}
