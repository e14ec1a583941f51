#include "Capture/DesktopVisibilityController.h"

#include "Shell/Log/RuntimeLogger.h"
#include "Storage/UserDefaults.h"

#include <QEventLoop>
#include <QTimer>

namespace duzedi {

namespace {

constexpr int repaintMilliseconds = 350;
/// Present only while the icons are hidden for a capture: a crash leaves it behind.
const QString restorationKey = QStringLiteral("ruzidizo.desktopIcons.visibleBeforeCapture");

}

DesktopVisibilityController::DesktopVisibilityController(std::unique_ptr<DesktopVisibilitySystem> system,
                                                         UserDefaults &defaults, std::function<void()> settle)
    : m_system(std::move(system))
    , m_defaults(defaults)
    , m_settle(std::move(settle))
{
    if (const auto visible = m_defaults.boolean(restorationKey)) {
        RuntimeLogger::log(QStringLiteral("desktop visibility restored after an unfinished capture"));
        m_system->setDesktopIconsPreference(*visible);
        setRestorationState(std::nullopt);
    }
}

DesktopVisibilityController::~DesktopVisibilityController()
{
    if (!m_restorationState)
        return;
    m_system->setDesktopIconsPreference(*m_restorationState == DesktopIconsState::visible);
    setRestorationState(std::nullopt);
}

DesktopIconsState DesktopVisibilityController::currentDesktopIconsState() const
{
    return m_system->desktopIconsPreference().value_or(true) ? DesktopIconsState::visible : DesktopIconsState::hidden;
}

DesktopVisibilityController::SessionToken DesktopVisibilityController::beginAutomaticHide()
{
    const SessionToken token{QUuid::createUuid()};
    if (m_automaticTokens.empty())
        setRestorationState(currentDesktopIconsState());
    m_automaticTokens.insert(token.id);
    apply(DesktopIconsState::hidden);
    return token;
}

void DesktopVisibilityController::endAutomaticHide(const SessionToken &token)
{
    if (m_automaticTokens.erase(token.id) == 0 || !m_automaticTokens.empty())
        return;
    const DesktopIconsState state = m_restorationState.value_or(DesktopIconsState::visible);
    m_restorationState.reset();
    apply(state);
    if (m_automaticTokens.empty()) // a new capture may have begun while the desktop repainted
        setRestorationState(std::nullopt);
}

void DesktopVisibilityController::setDesktopIconsState(DesktopIconsState state)
{
    if (!m_automaticTokens.empty())
        setRestorationState(state);
    apply(state);
}

void DesktopVisibilityController::apply(DesktopIconsState state)
{
    if (currentDesktopIconsState() == state)
        return;
    if (m_system->setDesktopIconsPreference(state == DesktopIconsState::visible))
        m_settle();
    else
        RuntimeLogger::log(QStringLiteral("desktop visibility unchanged reason=noSuchSetting"));
}

void DesktopVisibilityController::setRestorationState(std::optional<DesktopIconsState> state)
{
    m_restorationState = state;
    if (state)
        m_defaults.set(restorationKey, *state == DesktopIconsState::visible);
    else
        m_defaults.remove(restorationKey);
}

void DesktopVisibilityController::letDesktopRepaint()
{
    QEventLoop loop;
    QTimer::singleShot(repaintMilliseconds, &loop, &QEventLoop::quit);
    loop.exec();
}

}
