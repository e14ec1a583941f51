#include "Menu/StatusBarController.h"

#include "Clipboard/Clipboard.h"
#include "Desktop/DesktopOverview.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/GlassMenuPainter.h"
#include "Glass/GlassMenuPlacement.h"
#include "Input/ClickWatch.h"
#include "Library/VisualMemoryDrag.h"
#include "Library/VisualMemoryThumbnail.h"
#include "Menu/MainMenuView.h"
#include "Menu/PopoverPlacement.h"
#include "Menu/StatusBarContextMenu.h"
#include "Menu/StatusItemBehavior.h"
#include "Menu/StatusItemIcon.h"
#include "Screen/ScreenGrabber.h"
#include "Screen/ScreenSpace.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QDesktopServices>
#include <QFileInfo>
#include <QGuiApplication>
#include <QScreen>
#include <QTimer>

#include <chrono>
#include <utility>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

void log(const QString &message)
{
    RuntimeLogger::log(message);
}

/// False when there is nothing left to copy.
bool copyItem(const VisualMemoryItem &item, Clipboard &clipboard)
{
    const auto payload = VisualMemoryDragPayloadPolicy::payload(item);
    if (const auto *text = std::get_if<QString>(&payload)) {
        clipboard.copyText(*text);
        return true;
    }
    const QUrl &file = std::get<QUrl>(payload);
    if (!QFileInfo::exists(file.toLocalFile()))
        return false;
    clipboard.copyFiles({file});
    return true;
}

}

StatusBarController::StatusBarController(StatusBarHost host, Clipboard &clipboard)
    : m_host(std::move(host))
    , m_clipboard(clipboard)
    , m_statusItem(QStringLiteral("Ruzidizo"), [this] { return makeMenu(m_host); })
    , m_clicks(std::make_unique<ClickWatch>())
{
    log(QStringLiteral("StatusBarController init"));
    // Panels that draw the menu themselves may open it also for a simple click, as GNOME's does.
    m_host.actions[StatusBarContextMenuAction::openMainMenu] = [this] { showPopover(); };
    m_host.canOpenMainMenu = [this] { return !m_isPopoverPresentationSuppressed; };
    m_statusItem.setIcon(statusItemIcon(StatusItemIconStyle::app));
    connect(&m_statusItem, &StatusItem::clicked, this, &StatusBarController::handleClick);
    connect(&m_statusItem, &StatusItem::rightClicked, this, &StatusBarController::showContextMenu);

    connect(m_clicks.get(), &ClickWatch::pressedElsewhere, this, [this] {
        if (m_popover.isComposing())
            return;
        m_lastPress.start();
        m_lastPressClosedPopover = isPopoverShown();
        dismissedByUser(QStringLiteral("press"));
    });
    connect(&m_popover, &MainMenuPopover::pressedOutside, this, [this](Point position) {
        if (!m_statusItem.frame().contains(position)) // the icon's own click follows
            dismissedByUser(QStringLiteral("press"));
    });
    connect(&m_popover, &MainMenuPopover::frameChanged, this, &StatusBarController::popoverFrameChanged);
    connect(&m_popover, &MainMenuPopover::programLeft, this,
            [this] { dismissedByUser(QStringLiteral("applicationResign")); });
    connect(&m_popover, &MainMenuPopover::escapePressed, this, [this] { closePopover(); });
    connect(&LocalizationStore::shared(), &LocalizationStore::localizationDidChange, this, [this] {
        m_statusItem.updateMenu();
        if (isPopoverShown())
            m_popover.replaceContent(makeView());
    });
    // The first menu loads fonts and icons. By the time somebody opens one, that is done.
    QTimer::singleShot(1s, this, [this] {
        if (!isPopoverShown())
            makeView()->deleteLater();
    });
}

StatusBarController::~StatusBarController() = default;

void StatusBarController::updateIcon(AppViewState state)
{
    const StatusItemIconStyle style = statusItemIconStyle(state);
    log(QStringLiteral("update status item icon for state=%1 style=%2").arg(rawValue(state), rawValue(style)));
    m_statusItem.setIcon(statusItemIcon(style));
    m_statusItem.updateMenu();
}

void StatusBarController::refreshItems()
{
    if (!isPopoverShown() || !m_view)
        return;
    if (m_view->size() == MainMenuView::sizeFor(!m_host.visualMemoryItems().isEmpty()))
        m_view->refreshItems();
    else
        m_popover.replaceContent(makeView());
}

void StatusBarController::handleClick(const Rect &anchor)
{
    const bool hasClosedPopover = clickClosedPopover();
    if (ignoresClicks())
        return;
    log(QStringLiteral("status item tapped state=") + rawValue(m_host.state()));
    const StatusItemClick click = statusItemClick(m_host.state());
    if (click != StatusItemClick::stopActiveOperation && m_host.presentEditingWindowsIfNeeded()) {
        closePopover();
        return;
    }
    switch (click) {
    case StatusItemClick::toggleMenu:
        if (!hasClosedPopover)
            togglePopover(anchor);
        break;
    case StatusItemClick::closeMenu:
        closePopover();
        break;
    case StatusItemClick::stopActiveOperation:
        perform(StatusBarContextMenuAction::stopActiveOperation);
        break;
    }
}

/// While a screenshot is taken. Once it is edited, a click brings the editor back, and a right click offers to quit.
bool StatusBarController::ignoresClicks() const
{
    return m_isPopoverPresentationSuppressed && m_host.state() != AppViewState::editingScreenshot;
}

/// Panels are other programs. A press on the icon closes the menu like any press elsewhere, and only then the panel
/// tells of the click, which must not open the menu again.
bool StatusBarController::clickClosedPopover()
{
    m_clicks->readEvents();
    constexpr qint64 longestClick = 1000; // milliseconds
    return std::exchange(m_lastPressClosedPopover, false) && m_lastPress.elapsed() < longestClick;
}

void StatusBarController::dismissedByUser(const QString &reason)
{
    if (!isPopoverShown())
        return;
    log(QStringLiteral("closePopover reason=") + reason);
    closePopover();
}

void StatusBarController::showPopover()
{
    showPopover(shortcutAnchor());
}

void StatusBarController::offerPopover()
{
    showPopover(shortcutAnchor(), MainMenuPopover::Keyboard::leftAlone);
    // While a session starts, its panel comes later than this program.
    connect(QGuiApplication::primaryScreen(), &QScreen::availableGeometryChanged, &m_popover,
            [this] { m_popover.follow(shortcutAnchor()); });
}

void StatusBarController::showPopover(const Rect &anchor, MainMenuPopover::Keyboard keyboard)
{
    if (m_isPopoverPresentationSuppressed) {
        log(QStringLiteral("showPopover skipped because popover presentation is suppressed"));
        return;
    }
    log(QStringLiteral("showPopover"));
    m_isPopoverWanted = true;
    m_popover.dismiss([this, anchor, keyboard] {
        if (!std::exchange(m_isPopoverWanted, false))
            return;
        if (keyboard == MainMenuPopover::Keyboard::taken)
            leaveDesktopOverview();
        m_popover.open(makeView(), anchor, keyboard);
    });
}

void StatusBarController::closePopover(std::function<void()> onClose)
{
    log(QStringLiteral("closePopover"));
    m_isPopoverWanted = false;
    m_popover.dismiss(std::move(onClose));
}

void StatusBarController::togglePopover()
{
    togglePopover(shortcutAnchor());
}

void StatusBarController::togglePopover(const Rect &anchor)
{
    if (m_isPopoverPresentationSuppressed)
        log(QStringLiteral("togglePopover skipped because popover presentation is suppressed"));
    if (m_isPopoverPresentationSuppressed || isPopoverShown())
        closePopover();
    else
        showPopover(anchor);
}

void StatusBarController::setPopoverPresentationSuppressed(bool isSuppressed)
{
    if (isSuppressed == m_isPopoverPresentationSuppressed)
        return;
    m_isPopoverPresentationSuppressed = isSuppressed;
    log(QStringLiteral("set popover presentation suppressed=") + logText(isSuppressed));
    m_statusItem.updateMenu();
    if (isSuppressed)
        closePopover();
}

/// The icon, where the panel tells its place, else the corner where it probably is. Without a panel that shows it, the
/// upper right of the screen.
Rect StatusBarController::shortcutAnchor() const
{
    if (const Rect icon = m_statusItem.frame(); !icon.isEmpty())
        return icon;
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(Rect::at(globalPointer(), {1, 1}));
    if (!screen)
        return {};
    if (!m_statusItem.isMissing())
        return panelCorner(screen->frame, screen->visibleFrame);
    log(QStringLiteral("no panel shows the status item; the menu opens at the upper right"));
    return panelCorner(screen->visibleFrame, screen->visibleFrame);
}

void StatusBarController::showContextMenu(const Rect &anchor)
{
    if (ignoresClicks())
        return;
    log(QStringLiteral("showContextMenu state=") + rawValue(m_host.state()));
    closePopover();
    if (m_contextMenu) {
        m_contextMenu->close();
        return;
    }
    StatusBarHost host = m_host;
    host.actions.erase(StatusBarContextMenuAction::openMainMenu); // a click on the icon does that
    m_contextMenu = makeMenu(host).release();
    m_contextMenu->setAttribute(Qt::WA_DeleteOnClose);
    ScreenGrabber::neverCapture(m_contextMenu); // nor while it fades away

    const int shadow = GlassMenuPainter::shadowWidth();
    const QSize size = m_contextMenu->sizeHint().shrunkBy({shadow, shadow, shadow, shadow});
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(anchor);
    const Rect frame = popoverFrame(anchor, sizeOf(size), screen ? std::optional(screen->visibleFrame) : std::nullopt);
    openMenuAt(*m_contextMenu, space.toQt(frame).topLeft().toPoint());
}

std::unique_ptr<StatusBarContextMenu> StatusBarController::makeMenu(const StatusBarHost &host)
{
    auto menu = std::make_unique<StatusBarContextMenu>(statusBarContextMenuItems(host));
    connect(menu.get(), &StatusBarContextMenu::chosen, this, &StatusBarController::perform);
    return menu;
}

void StatusBarController::perform(StatusBarContextMenuAction action)
{
    if (const auto found = m_host.actions.find(action); found != m_host.actions.end())
        found->second();
}

MainMenuView *StatusBarController::makeView()
{
    m_view = new MainMenuView(m_host, itemActions(), m_images);
    return m_view;
}

VisualMemoryQuickRow::Actions StatusBarController::itemActions()
{
    return {
        .open =
            [this](const VisualMemoryItem &item) {
                if (isVideo(item.kind) && m_host.previewVideo)
                    m_host.previewVideo(item.url);
                else
                    QDesktopServices::openUrl(item.url);
            },
        .annotate = m_host.annotateItem,
        .copy = [this](const VisualMemoryItem &item) { return copyItem(item, m_clipboard); },
        .favorite = [this](const VisualMemoryItem &item) { m_host.toggleFavorite(item.id); },
        .pin = [this](const VisualMemoryItem &item) { m_host.togglePinned(item.id); },
        .remove = [this](const VisualMemoryItem &item) { m_host.removeItem(item.url); },
        .drag = [this](const VisualMemoryItem &item, const QPixmap &picture) { m_popover.dragOut(item, picture); },
    };
}

}
