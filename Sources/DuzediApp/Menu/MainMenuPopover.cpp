#include "Menu/MainMenuPopover.h"

#include "Geometry/UpwardSpace.h"
#include "Library/VisualMemoryDrag.h"
#include "Menu/PopoverPlacement.h"
#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenSpace.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Windows/ProgramWindows.h"
#include "Windows/WindowPresence.h"

#include <QApplication>
#include <QKeyEvent>
#include <QVBoxLayout>
#include <QWindow>

#include <chrono>
#include <utility>

namespace duzedi {

using namespace std::chrono_literals;

MainMenuPopover::MainMenuPopover()
{
    setObjectName(QStringLiteral("MainMenuPopover"));
    setWindowTitle(QStringLiteral("Ruzidizo"));
    setAttribute(Qt::WA_QuitOnClose, false);
    ScreenGrabber::neverCapture(this);
    setSurface({16, 18, 8, std::nullopt});
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSizeConstraint(QLayout::SetNoConstraint);
    m_closingCheck.setInterval(4ms);
    connect(&m_closingCheck, &QTimer::timeout, this, &MainMenuPopover::finishClosing);
    m_leaveCheck.setSingleShot(true);
    m_leaveCheck.setInterval(100ms);
    connect(&m_leaveCheck, &QTimer::timeout, this, &MainMenuPopover::checkWhetherProgramWasLeft);
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, &m_leaveCheck, qOverload<>(&QTimer::start));
}

/// Not at once: while a window opens, window managers pass the keyboard to and fro.
void MainMenuPopover::checkWhetherProgramWasLeft()
{
    if (QGuiApplication::applicationState() == Qt::ApplicationActive || !isVisible() || !m_hadKeyboard)
        return;
    if (m_isDragging || !m_dropReceiverMayTakeOver.hasExpired())
        RuntimeLogger::log(QStringLiteral("closePopover skipped for visual memory drag application resign"));
    else
        Q_EMIT programLeft();
}

void MainMenuPopover::open(QWidget *content, const Rect &anchor, Keyboard keyboard)
{
    setAttribute(Qt::WA_ShowWithoutActivating, keyboard == Keyboard::leftAlone); // Qt reads it with the next line
    winId();
    m_anchor = anchor;
    replaceContent(content);
    floatOnEveryWorkspace(*windowHandle());
    m_hadKeyboard = m_isComposing = false;
    qApp->installEventFilter(this);
    if (keyboard == Keyboard::taken)
        claimUserAction();
    show();
    detachFromProgram(*windowHandle());
    raise();
    if (keyboard == Keyboard::taken)
        takeKeyboard();
}

void MainMenuPopover::follow(const Rect &anchor)
{
    if (!isVisible() || m_hadKeyboard)
        return;
    m_anchor = anchor;
    place();
}

void MainMenuPopover::takeKeyboard()
{
    activateWindow();
    // Some window managers let no program take the keyboard by itself. But here the user has asked for it.
    QTimer::singleShot(80ms, this, [this] {
        const auto window = static_cast<XWindow>(winId());
        if (isVisible() && activeWindow() != window)
            duzedi::activateWindow(window);
    });
}

void MainMenuPopover::replaceContent(QWidget *content)
{
    if (m_content) {
        m_content->hide();
        layout()->removeWidget(m_content);
        m_content->deleteLater(); // it may be what asked for the change
    }
    m_content = content;
    if (!content)
        return;
    layout()->addWidget(content);
    content->show();
    content->setFocus();
    place();
}

void MainMenuPopover::place()
{
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(m_anchor);
    const Rect frame =
        popoverFrame(m_anchor, sizeOf(m_content->size()), screen ? std::optional(screen->visibleFrame) : std::nullopt);
    setPanelFrame(space.toQt(frame).toRect());
    Q_EMIT frameChanged(frame);
}

void MainMenuPopover::dismiss(std::function<void()> onClosed)
{
    if (onClosed)
        m_pendingCloseCompletions.push_back(std::move(onClosed));
    m_dropReceiverMayTakeOver = QDeadlineTimer(0);
    if (isVisible()) {
        constexpr auto patience = 300ms;
        m_closingFrame = outermostWindow(*windowHandle());
        m_closingLimit = QDeadlineTimer(patience);
        qApp->removeEventFilter(this);
        hide();
        replaceContent(nullptr);
        Q_EMIT frameChanged({});
    }
    finishClosing();
}

/// The window manager takes its frame away a moment after the window itself. Until then there is something left to see,
/// and a window that is shown again would be lost.
void MainMenuPopover::finishClosing()
{
    const bool isClosing = m_closingFrame != 0
        && (isOnScreen(m_closingFrame) || outermostWindow(*windowHandle()) == m_closingFrame)
        && winId() != m_closingFrame;
    if (isClosing && !m_closingLimit.hasExpired()) {
        m_closingCheck.start();
        return;
    }
    m_closingCheck.stop();
    // Qt would take the window for the active one still when it is shown again soon, and give the keyboard to nobody.
    if (std::exchange(m_closingFrame, 0) != 0)
        destroy();
    for (const auto &completion : std::exchange(m_pendingCloseCompletions, {}))
        completion();
}

void MainMenuPopover::dragOut(const VisualMemoryItem &item, const QPixmap &picture)
{
    if (std::exchange(m_isDragging, true))
        return;
    RuntimeLogger::log(QStringLiteral("status popover hidden for visual memory drag"));
    duzedi::dragOut(item, picture, *this);
    m_isDragging = false;
    m_dropReceiverMayTakeOver = QDeadlineTimer(2s);
    RuntimeLogger::log(QStringLiteral("status popover restored after visual memory drag"));
}

bool MainMenuPopover::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() == QEvent::MouseButtonPress && watched->isWidgetType() && !m_isDragging
        && !QApplication::activePopupWidget() && static_cast<QWidget *>(watched)->window() != this) {
        const QPointF position = static_cast<QMouseEvent *>(event)->globalPosition();
        Q_EMIT pressedOutside(ScreenSpace::current().fromQt(position));
    }
    if (event->type() == QEvent::InputMethod)
        m_isComposing = !static_cast<QInputMethodEvent *>(event)->preeditString().isEmpty();
    return GlassFloatingPanel::eventFilter(watched, event);
}

bool MainMenuPopover::event(QEvent *event)
{
    if (event->type() == QEvent::WindowActivate) {
        m_hadKeyboard = true;
        setAttribute(Qt::WA_ShowWithoutActivating, false); // closing it moves the keyboard now
    }
    return GlassFloatingPanel::event(event);
}

void MainMenuPopover::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Escape)
        Q_EMIT escapePressed();
    else
        GlassFloatingPanel::keyPressEvent(event);
}

}
