#include "Controller/ScreenshotFlow.h"

#include "Controller/FlowHost.h"
#include "Controller/ScreenshotEditing.h"
#include "Controller/ThumbnailCards.h"
#include "Preferences/AppPreferences.h"

namespace duzedi {

ScreenshotFlow::ScreenshotFlow(FlowHost &host, RegionRequests &regions, ScreenshotEditing &editing,
                               ThumbnailCards &cards)
    : m_host(host)
    , m_editing(editing)
    , m_cards(cards)
    , m_selection(host, regions)
{
}

ProgramActions ScreenshotFlow::actions()
{
    using Shortcut = GlobalHotkeyAction;
    using Menu = StatusBarContextMenuAction;
    return {
        {.start = [this] { startScreenshot(); },
         .shortcut = Shortcut::screenshot,
         .menu = Menu::startScreenshot,
         .press = [this] { handleHotkey(); }},
        {.start = [this] { startFloatingScreenshot(); },
         .shortcut = Shortcut::floatingScreenshot,
         .menu = Menu::startFloatingScreenshot},
        {.start = [this] { startScreenshot(ScreenshotEditorInitialInteractionMode::textRecognition); },
         .shortcut = Shortcut::textRecognitionScreenshot,
         .menu = Menu::startTextRecognitionScreenshot},
        {.start = [this] { startScreenshot(ScreenshotEditorInitialInteractionMode::translate); },
         .shortcut = Shortcut::translateScreenshot,
         .menu = Menu::startTranslateScreenshot},
    };
}

void ScreenshotFlow::handleHotkey()
{
    if (m_host.state() == AppViewState::selectingScreenshotRegion)
        m_selection.cancel();
    else if (!m_editing.isOpen() || m_host.preferences().allowNestedScreenshotHotkey)
        startScreenshot();
}

void ScreenshotFlow::startScreenshot(ScreenshotEditorInitialInteractionMode mode)
{
    m_host.prepareCapture([this, mode] {
        m_editing.setAside();
        m_selection.begin({.captured = [this, mode](const CapturedScreenshot &shot) { m_editing.edit(shot, mode); },
                           .cancelled = [this] { m_editing.showWindow(); }});
    });
}

void ScreenshotFlow::startFloatingScreenshot()
{
    m_host.prepareCapture([this] {
        m_editing.setAside();
        m_selection.begin({.captured = [this](const CapturedScreenshot &shot) { keepAsCard(shot); },
                           .cancelled = [this] { m_editing.showWindow(); }});
    });
}

void ScreenshotFlow::keepAsCard(const CapturedScreenshot &shot)
{
    const FloatingThumbnailItem item{.image = shot.image,
                                     .displayID = shot.selection.screen.displayID,
                                     .captureFrame = shot.selection.rect,
                                     .source = shot.source};
    m_cards.keep(item);
    m_editing.showWindow();
}

}
