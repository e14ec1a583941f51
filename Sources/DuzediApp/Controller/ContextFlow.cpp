#include "Controller/ContextFlow.h"

#include "Capture/ScreenCaptureService.h"
#include "Capture/WindowEnumerator.h"
#include "Context/ContextScreenshot.h"
#include "Controller/FlowHost.h"
#include "Library/VisualMemoryLibrary.h"
#include "Memory/VisualMemorySummaryTagger.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <QCoreApplication>
#include <QFileInfo>

namespace duzedi {

namespace {

VisualMemoryItem itemFor(const KnowledgePackageContent &content, const KnowledgePackageResult &package)
{
    const BrowserCaptureMetadata page = content.browser.value_or(BrowserCaptureMetadata{});
    const VisualMemorySource source{content.source.appName, page.title ? page.title : content.source.windowTitle,
                                    page.url ? page.url : content.source.sourceURL};
    QStringList texts{content.ocrText, content.accessibility.text, package.contextText};
    texts.removeAll(QString());
    const QFileInfo file(package.screenshotPath);
    const VisualMemorySummaryTagger::Subject subject{file.fileName(), texts.join(u'\n'), source, ExportKind::zivudev};

    VisualMemoryItem item;
    item.url = QUrl::fromLocalFile(package.screenshotPath);
    item.kind = ExportKind::zivudev;
    item.createdAt = Date::now();
    item.sourceApp = source.appName;
    item.sourceWindow = source.windowTitle;
    item.sourceURL = source.url;
    item.summary = page.title.value_or(QString()).trimmed();
    if (item.summary.isEmpty())
        item.summary = VisualMemorySummaryTagger::makeSummary(subject);
    item.tags = VisualMemorySummaryTagger::makeTags(subject);
    item.ocrText = content.ocrText;
    item.byteCount = file.size();
    item.packagePath = package.packageDirectory;
    item.contextText = package.contextText;
    item.contextKind = VisualMemoryContextKind::zivudev;
    if (content.browser)
        item.browserDeepCaptureStatus = page.status;
    return item;
}

std::optional<CapturedWindowInfo> frontWindow(const WindowEnumerator &enumerator)
{
    const auto windows = enumerator.capturableWindows(QCoreApplication::applicationPid());
    return windows.empty() ? std::nullopt : std::optional(windows.front());
}

}

ContextFlow::ContextFlow(FlowHost &host, RegionRequests &regions, VisualMemoryLibrary &library)
    : m_host(host)
    , m_selection(host, regions)
    , m_library(library)
{
}

ProgramActions ContextFlow::actions()
{
    return {{.start = [this] { m_host.prepareCapture([this] { captureWindow(); }); },
             .shortcut = {},
             .menu = StatusBarContextMenuAction::startSuperScreenshot,
             .press = {}}};
}

void ContextFlow::captureWindow()
{
    const ScreenSpace space = ScreenSpace::current();
    const WindowEnumerator enumerator(space);
    const auto window = frontWindow(enumerator);
    const ScreenInfo *screen = window ? enumerator.bestScreen(window->bounds) : nullptr;
    if (!screen) {
        m_host.showError(text(L10nKey::alertNoRecordableWindowMessage));
        return;
    }
    const Activity activity = m_host.activities().begin(AppViewState::capturingSuperScreenshot);
    const Rect rect = WindowEnumerator::captureRect(window->bounds, screen->frame);
    const auto picture = ScreenCaptureService().capture(rect, *screen, {});
    if (!picture) {
        m_host.showError(errorDescription(picture.error()));
        return;
    }
    finish({.image = *picture,
            .scale = screen->scale,
            .capture = {SuperScreenshotCaptureMode::window, rect},
            .window = window,
            .windowPixels = space.toPixels(window->bounds).toRect(),
            .front = {}},
           activity);
}

void ContextFlow::startRegion()
{
    m_host.prepareCapture([this] {
        m_selection.begin(
            {.captured = [this](const CapturedScreenshot &shot) { captureRegion(shot); },
             .cancelled = [] { RuntimeLogger::log(QStringLiteral("super screenshot region selection cancelled")); }},
            L10nKey::overlayPromptSuperScreenshot);
    });
}

void ContextFlow::captureRegion(const CapturedScreenshot &shot)
{
    const Rect rect = shot.selection.rect;
    const ScreenSpace space = ScreenSpace::current();
    const WindowEnumerator enumerator(space);
    const auto window = enumerator.frontmostWindow(rect.center(), QCoreApplication::applicationPid());
    finish({.image = shot.image,
            .scale = shot.selection.screen.scale,
            .capture = {SuperScreenshotCaptureMode::region, rect},
            .window = window,
            .windowPixels = window ? space.toPixels(window->bounds).toRect() : QRect(),
            .front = frontWindow(enumerator)},
           m_host.activities().begin(AppViewState::capturingSuperScreenshot));
}

void ContextFlow::finish(const ContextScreenshot &screenshot, const Activity &activity)
{
    const auto write = [screenshot]() -> tl::expected<VisualMemoryItem, FileError> {
        const KnowledgePackageContent content = gatherContext(screenshot);
        return KnowledgePackageWriter(VisualMemoryStore::defaultRootDirectory())
            .writePackage(content, Date::now())
            .map([&](const KnowledgePackageResult &package) { return itemFor(content, package); });
    };
    inBackground(this, write, [this, activity](const auto &item) {
        const Activity last = activity; // until there is something else to show
        if (!item) {
            RuntimeLogger::log(QStringLiteral("super screenshot failed error=") + item.error().text());
            m_host.showError(text(L10nKey::errorCaptureFailed));
            return;
        }
        m_library.record(*item);
        m_host.setLastMessage(item->summary);
        RuntimeLogger::log(QStringLiteral("super screenshot recorded package=") + *item->packagePath);
    });
}

}
