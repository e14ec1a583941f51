#include "Controller/LongshotFlow.h"

#include "Capture/WindowEnumerator.h"
#include "Controller/ExportResults.h"
#include "Controller/FlowHost.h"
#include "Controller/LiveRegion.h"
#include "Controller/ScreenshotEditing.h"
#include "Controller/ThumbnailCards.h"
#include "Imaging/PictureFile.h"
#include "Overlays/FocusBorderWindowController.h"
#include "Pins/HiddenPins.h"
#include "Preferences/AppPreferences.h"
#include "Scrolling/LongshotControlBarView.h"
#include "Scrolling/LongshotPreviewLayout.h"
#include "Scrolling/LongshotPreviewView.h"
#include "Scrolling/LongshotRecorder.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"
#include "Windows/ProgramWindows.h"

#include <QCoreApplication>
#include <QTimer>

namespace duzedi {

/// What there is as long as the page is scrolled.
struct LongshotFlow::Capture {
    SelectedRegion region;
    std::shared_ptr<const void> hiddenPins; // they would take the wheel
    Activity activity;
    FocusBorderWindowController border;
    LongshotControlBarView bar;
    std::unique_ptr<LongshotPreviewView> preview; // where there is room for it
    std::unique_ptr<LongshotRecorder> recorder;

    explicit Capture(const SelectedRegion &selected)
        : region(selected)
        , hiddenPins(hidePinsOn(selected.selection.rect))
        , border(selected.selection.rect)
        , bar(selected.selection.rect, selected.selection.screen)
    {
        bar.show();
        const auto place = LongshotPreviewLayout::frame(selected.selection.rect, selected.selection.screen.visibleFrame,
                                                        LongshotPreviewView::contentSize, bar.frame());
        if (place) {
            preview = std::make_unique<LongshotPreviewView>(*place);
            preview->show();
        } else {
            RuntimeLogger::log(QStringLiteral("longshot preview hidden reason=noSafeSpaceOutsideSelection"));
        }
    }

    [[nodiscard]] LongshotSession session(const LongshotConfig &config) const
    {
        const ScreenSpace space = ScreenSpace::current();
        const ScreenInfo &screen = region.selection.screen;
        const QRect pixels = space.toPixels(region.selection.rect).toRect() & screen.pixels;
        return {.region = pixels,
                .panels = space.toPixels(bar.frame()).toAlignedRect(),
                .config = config,
                .previewWidth = int(220 * screen.scale),
                .previewHeight = int(320 * screen.scale)};
    }
};

LongshotFlow::LongshotFlow(FlowHost &host, const Services &services)
    : m_host(host)
    , m_services(services)
{
}

LongshotFlow::~LongshotFlow() = default;

ProgramActions LongshotFlow::actions()
{
    return {{.start = [this] { start(); },
             .shortcut = GlobalHotkeyAction::longshot,
             .menu = StatusBarContextMenuAction::startLongshot,
             .press = [this] { handleHotkey(); }}};
}

void LongshotFlow::handleHotkey()
{
    if (m_capture)
        stop();
    else if (m_host.state() == AppViewState::previewingLongshot)
        m_services.regions.cancel();
    else
        start();
}

void LongshotFlow::start()
{
    selectLiveRegion(m_host, m_services.regions, m_services.editing,
                     {.state = AppViewState::previewingLongshot,
                      .prompt = L10nKey::overlayPromptLongshot,
                      .hidesDesktopIcons = m_host.preferences().autoHideDesktopIconsForLongshot,
                      .selected = [this](const SelectedRegion &region) { begin(region); }});
}

void LongshotFlow::begin(const SelectedRegion &region)
{
    m_capture = std::make_unique<Capture>(region);
    m_capture->activity = m_host.activities().begin(AppViewState::capturingLongshot, [this] { stop(); });
    connect(&m_capture->bar, &LongshotControlBarView::stopChosen, this, &LongshotFlow::stop, Qt::QueuedConnection);
    connect(&m_capture->bar, &LongshotControlBarView::cancelChosen, this, &LongshotFlow::cancel, Qt::QueuedConnection);
    RuntimeLogger::log(QStringLiteral("longshot capture ready mode=autoPending rect=")
                       + logText(region.selection.rect));

    // The first turn of the wheel makes it the active one on some desktops, and programs then paint it otherwise.
    if (const auto page =
            WindowEnumerator().frontmostWindow(region.selection.rect.center(), QCoreApplication::applicationPid()))
        activateWindow(static_cast<XWindow>(page->id));

    auto recorder = std::make_unique<LongshotRecorder>(m_capture->session(m_host.preferences().longshotConfig), true);
    connect(&m_capture->bar, &LongshotControlBarView::automaticChosen, recorder.get(), &LongshotRecorder::setAutomatic);
    connect(recorder.get(), &LongshotRecorder::statusChanged, &m_capture->bar, &LongshotControlBarView::setStatus);
    if (m_capture->preview)
        connect(recorder.get(), &LongshotRecorder::previewChanged, m_capture->preview.get(),
                &LongshotPreviewView::update);
    connect(recorder.get(), &LongshotRecorder::ended, this, &LongshotFlow::stop, Qt::QueuedConnection);
    m_capture->recorder = std::move(recorder);
}

void LongshotFlow::stop()
{
    if (!m_capture)
        return;
    const Activity finalizing = m_host.activities().begin(AppViewState::finalizingLongshot);
    const LongshotResult result = m_capture->recorder->stop();
    const SelectedRegion region = m_capture->region;
    m_capture.reset();
    m_host.setLastMessage(text(L10nKey::menuStatusFinalizingLongshot));
    save(result, region);
    m_services.editing.showWindow();
}

void LongshotFlow::cancel()
{
    m_capture.reset();
    m_services.editing.showWindow();
}

void LongshotFlow::save(const LongshotResult &result, const SelectedRegion &region)
{
    if (!result.picture) {
        m_host.activities().rest(AppViewState::exportFailure);
        m_host.showError(text(L10nKey::errorLongshotNoFrames));
        return;
    }
    const QImage picture = imageOf(result.picture);
    const auto write = [picture, folder = m_host.preferences().exportDirectoryPath(), now = Date::now()] {
        return savePicture(picture, ExportKind::longshot, folder, now);
    };
    const FloatingThumbnailPresentationContext context{region.selection.screen.displayID, region.selection.rect};
    const Activity activity = m_host.activities().begin(AppViewState::finalizingLongshot);
    inBackground(this, write, [=, this, source = region.source, isCutShort = result.isCutShort](const auto &file) {
        const Activity last = activity; // until there is something else to show
        if (file) {
            m_services.results.succeed({{*file, ExportKind::longshot, source}, context});
            m_host.setLastMessage({});
            if (isCutShort)
                m_host.showError(text(L10nKey::messageLongshotPageGoesOn));
            return;
        }
        RuntimeLogger::log(QStringLiteral("longshot export failed error=") + file.error().text());
        // The user may make room and save it from there.
        m_services.cards.keep(
            {.image = picture, .displayID = context.displayID, .captureFrame = context.captureFrame, .source = source});
        m_host.showError(text(L10nKey::errorLongshotExportFailed));
    });
}

}
