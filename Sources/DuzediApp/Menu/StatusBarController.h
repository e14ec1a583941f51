#pragma once

#include "Library/VisualMemoryImages.h"
#include "Menu/MainMenuPopover.h"
#include "Menu/StatusBarHost.h"
#include "Menu/VisualMemoryQuickRow.h"
#include "StatusItem/StatusItem.h"

#include <QElapsedTimer>
#include <QPointer>

namespace duzedi {

class Clipboard;
class ClickWatch;
class MainMenuView;
class StatusBarContextMenu;

/// The program's place in the panel: the icon that tells what it does, the main menu and the menu of a right click.
class StatusBarController : public QObject {
    Q_OBJECT

public:
    StatusBarController(StatusBarHost host, Clipboard &clipboard);
    ~StatusBarController() override;

    /// To be called with every change of the program's state, and with changes of the preferences.
    void updateIcon(AppViewState state);
    /// Told where the pointer rests on the icon, until it is empty.
    void setMessage(const QString &message) { m_statusItem.setMessage(message); }
    /// To be called with every change of the library's items.
    void refreshItems();

    /// Whether only the keyboard opens the menu, since no panel shows icons.
    [[nodiscard]] bool isIconMissing() const { return m_statusItem.isMissing(); }
    [[nodiscard]] bool isPopoverShown() const { return m_popover.isVisible(); }
    /// Beside the icon; when nobody tells where that is, in the panel's corner of the screen with the pointer.
    void showPopover();
    /// The same without the keyboard, when the user hasn't asked for it.
    void offerPopover();
    /// Runs `onClose` when nothing of the menu is left on the screen, at once when there is nothing now.
    void closePopover(std::function<void()> onClose = {});
    void togglePopover();
    /// While a screenshot is taken, no menu opens.
    void setPopoverPresentationSuppressed(bool isSuppressed);

Q_SIGNALS:
    /// Where the main menu is on the screen; an empty rectangle when it is closed.
    void popoverFrameChanged(const duzedi::Rect &frame);

private:
    void handleClick(const Rect &anchor);
    void showPopover(const Rect &anchor, MainMenuPopover::Keyboard keyboard = MainMenuPopover::Keyboard::taken);
    void togglePopover(const Rect &anchor);
    void showContextMenu(const Rect &anchor);
    void perform(StatusBarContextMenuAction action);
    [[nodiscard]] bool ignoresClicks() const;
    void dismissedByUser(const QString &reason);
    /// Whether the click that arrives now is the one that has just closed the menu.
    [[nodiscard]] bool clickClosedPopover();
    [[nodiscard]] MainMenuView *makeView();
    [[nodiscard]] VisualMemoryQuickRow::Actions itemActions();
    [[nodiscard]] Rect shortcutAnchor() const;
    [[nodiscard]] std::unique_ptr<StatusBarContextMenu> makeMenu(const StatusBarHost &host);

    StatusBarHost m_host;
    Clipboard &m_clipboard;
    StatusItem m_statusItem;
    VisualMemoryImages m_images;
    MainMenuPopover m_popover;
    QPointer<MainMenuView> m_view;
    QPointer<StatusBarContextMenu> m_contextMenu;
    std::unique_ptr<ClickWatch> m_clicks;
    QElapsedTimer m_lastPress; // in another program
    bool m_lastPressClosedPopover = false;
    bool m_isPopoverWanted = false; // as soon as the last one is gone
    bool m_isPopoverPresentationSuppressed = false;
};

}
