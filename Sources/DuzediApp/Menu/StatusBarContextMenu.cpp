#include "Menu/StatusBarContextMenu.h"

#include "Glass/SymbolImageResolver.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QKeyEvent>

namespace duzedi {

namespace {

using Action = StatusBarContextMenuAction;
using Hotkey = HotkeyConfiguration AppPreferences::*;

struct Entry {
    L10nKey title;
    Action action;
    const char *icon;
    Hotkey hotkey = nullptr;
};

constexpr Entry captures[] = {
    {L10nKey::actionScreenshot, Action::startScreenshot, "camera.viewfinder", &AppPreferences::screenshotHotkey},
    {L10nKey::contextMenuQuickScreenshot, Action::startFloatingScreenshot, "rectangle.stack.badge.plus",
     &AppPreferences::floatingScreenshotHotkey},
    {L10nKey::actionTextRecognitionScreenshot, Action::startTextRecognitionScreenshot, "text.viewfinder",
     &AppPreferences::textRecognitionScreenshotHotkey},
    {L10nKey::actionTranslateScreenshot, Action::startTranslateScreenshot, "translate",
     &AppPreferences::translateScreenshotHotkey},
    {L10nKey::actionLongshot, Action::startLongshot, "rectangle.stack", &AppPreferences::longshotHotkey},
    {L10nKey::actionGifRegion, Action::startGIFRegion, "record.circle", &AppPreferences::gifRegionHotkey},
    {L10nKey::actionGifWindow, Action::startGIFWindow, "macwindow", &AppPreferences::gifWindowHotkey},
    {L10nKey::actionSuperScreenshot, Action::startSuperScreenshot, "sparkles.rectangle.stack"},
};
constexpr Entry stop{L10nKey::contextMenuStopCurrentOperation, Action::stopActiveOperation, "stop.circle"};
constexpr Entry library[] = {
    {L10nKey::menuRecentFiles, Action::openMainMenu, "clock.arrow.circlepath", &AppPreferences::appPanelHotkey},
    {L10nKey::actionOpenVisualLibrary, Action::openVisualLibrary, "square.grid.2x2",
     &AppPreferences::visualLibraryHotkey},
    {L10nKey::menuOpenSaveDirectory, Action::openDefaultDirectory, "folder"},
};
constexpr Entry preferencesEntry{L10nKey::contextMenuPreferences, Action::openSettings, "gearshape"};
constexpr Entry updates{L10nKey::settingsCheckForUpdates, Action::checkForUpdates, "arrow.triangle.2.circlepath"};
constexpr Entry quit{L10nKey::contextMenuQuitRuzidizo, Action::quit, "power"};

const HotkeyConfiguration quitKey{QStringLiteral("Q"), HotkeyModifiers::command};

bool canBeStopped(AppViewState state)
{
    return state == AppViewState::capturingLongshot || state == AppViewState::pausedLongshot
        || state == AppViewState::recordingGif || state == AppViewState::pausedGif;
}

}

QList<StatusBarContextMenuItem> statusBarContextMenuItems(const StatusBarHost &host)
{
    const AppPreferences preferences = host.preferences();
    QList<StatusBarContextMenuItem> items;
    const auto add = [&](const Entry &entry, bool isEnabled = true) {
        if (!host.actions.contains(entry.action))
            return;
        StatusBarContextMenuItem item{text(entry.title), entry.action, isEnabled, {}, QString::fromLatin1(entry.icon)};
        if (entry.hotkey && !(preferences.*entry.hotkey).normalizedKey().isEmpty())
            item.shortcut = (preferences.*entry.hotkey).displayValue();
        items += item;
    };

    if (canBeStopped(host.state())) {
        add(stop);
    } else {
        const bool canStart = host.canStartCaptureAction();
        for (const Entry &entry : captures)
            add(entry, canStart);
    }
    items += StatusBarContextMenuItem();
    for (const Entry &entry : library)
        add(entry, entry.action != Action::openMainMenu || host.canOpenMainMenu());
    items += StatusBarContextMenuItem();
    add(preferencesEntry);
    items += StatusBarContextMenuItem();
    add(updates, host.canCheckForUpdates());
    add(quit);
    if (items.last().action == Action::quit)
        items.last().shortcut = quitKey.displayValue();
    return items;
}

StatusBarContextMenu::StatusBarContextMenu(const QList<StatusBarContextMenuItem> &items)
{
    for (const StatusBarContextMenuItem &item : items) {
        if (!item.action) {
            addSeparator();
            continue;
        }
        QString title = QString(item.title).replace(u'&', QStringLiteral("&&"));
        if (!item.shortcut.isEmpty())
            title += u'\t' + item.shortcut;
        const Action action = *item.action;
        addAction(SymbolImageResolver::icon(item.iconName), title, this, [this, action] {
            Q_EMIT chosen(action);
        })->setEnabled(item.isEnabled);
    }
}

/// The other shortcuts are global and work here by themselves.
void StatusBarContextMenu::keyPressEvent(QKeyEvent *event)
{
    if (event->key() != Qt::Key_Q || event->modifiers() != Qt::ControlModifier) {
        QMenu::keyPressEvent(event);
        return;
    }
    close();
    Q_EMIT chosen(Action::quit);
}

}
