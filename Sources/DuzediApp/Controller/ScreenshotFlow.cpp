#include "Controller/ScreenshotFlow.h"

#include "Controller/FlowHost.h"
#include "Controller/ThumbnailCards.h"

namespace duzedi {

ScreenshotFlow::ScreenshotFlow(FlowHost &host, SelectionOverlayCoordinator &overlay,
                               DesktopVisibilityController &desktop, ThumbnailCards &cards)
    : m_host(host)
    , m_cards(cards)
    , m_selection(host, overlay, desktop)
{
}

void ScreenshotFlow::startFloatingScreenshot()
{
    m_host.prepareCapture(
        [this] { m_selection.begin({.captured = [this](const CapturedScreenshot &shot) { keepAsCard(shot); }}); });
}

void ScreenshotFlow::keepAsCard(const CapturedScreenshot &shot)
{
    const FloatingThumbnailItem item{.image = shot.image,
                                     .displayID = shot.selection.screen.displayID,
                                     .captureFrame = shot.selection.rect,
                                     .source = shot.source};
    m_cards.keep(item, [] {});
    m_host.setState(AppViewState::idle);
}

}
