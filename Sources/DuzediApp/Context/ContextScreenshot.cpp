#include "Context/ContextScreenshot.h"

#include "Accessibility/WindowContents.h"
#include "Imaging/PngEncoder.h"
#include "Recognition/TextRecognition.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Windows/DesktopEntry.h"

#include <QStringList>

#include <algorithm>
#include <array>
#include <future>

namespace duzedi {

namespace {

using namespace std::chrono_literals;

/// Reading the picture takes about as long.
constexpr auto answerLimit = 1500ms;

/// As they are called in the desktop's list of programs, in lower case.
constexpr std::array browsers{
    "brave-browser",        "chromium",    "com.brave.browser", "com.google.chrome", "firefox",
    "com.microsoft.edge",   "firefox-esr", "google-chrome",     "microsoft-edge",    "org.mozilla.firefox",
    "org.chromium.chromium"};

bool isBrowser(const std::optional<QString> &program)
{
    return program && std::any_of(browsers.begin(), browsers.end(), [&](const char *browser) {
               return program->toLower() == QLatin1String(browser);
           });
}

SuperScreenshotSource sourceOf(const ContextScreenshot &screenshot)
{
    const auto &window = screenshot.window ? screenshot.window : screenshot.front;
    if (!window)
        return {.appName = QStringLiteral("Unknown App")};
    SuperScreenshotSource source{.appName = window->ownerName,
                                 .bundleIdentifier = desktopEntryOf(static_cast<XWindow>(window->id)),
                                 .processIdentifier = window->ownerPID.value_or(0)};
    if (screenshot.window) {
        source.windowID = window->id;
        source.windowTitle = window->title;
    }
    return source;
}

WindowContents ask(const SuperScreenshotSource &source, const QRect &windowPixels)
{
    if (source.processIdentifier < 1)
        return {};
    return readWindow({source.processIdentifier, source.windowTitle.value_or(QString()), windowPixels}, answerLimit);
}

QString recognizedText(const ContextScreenshot &screenshot)
{
    QImage image = screenshot.image;
    image.setDevicePixelRatio(screenshot.scale);
    const auto lines = recognizeText(image);
    if (!lines) {
        RuntimeLogger::log(QStringLiteral("super screenshot text recognition failed"));
        return {};
    }
    QStringList texts;
    for (const RecognizedTextLine &line : *lines)
        texts += line.text;
    return texts.join(u'\n');
}

BrowserCaptureMetadata describe(const std::optional<WindowContents::Page> &page)
{
    if (!page || !page->url.isValid() || page->url.scheme().isEmpty())
        return {};
    return {page->url, page->title.isEmpty() ? std::nullopt : std::optional(page->title),
            BrowserDeepCaptureStatus::metadataAvailable};
}

}

KnowledgePackageContent gatherContext(const ContextScreenshot &screenshot)
{
    const SuperScreenshotSource source = sourceOf(screenshot);
    auto asked = std::async(std::launch::async, ask, source, screenshot.windowPixels);
    auto png = std::async(std::launch::async, encodedPng, screenshot.image);
    KnowledgePackageContent content{.png = {},
                                    .capture = screenshot.capture,
                                    .source = source,
                                    .browser = {},
                                    .ocrText = recognizedText(screenshot),
                                    .accessibility = {}};
    content.png = png.get();
    const WindowContents told = asked.get();
    content.accessibility = AccessibilitySnapshotFormatter::format(told.root);
    content.accessibility.wasTruncated |= told.isCutShort;
    if (isBrowser(content.source.bundleIdentifier))
        content.browser = describe(told.page);
    return content;
}

}
