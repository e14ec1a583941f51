#include "Controller/ScreenshotEditing.h"

#include "Controller/FlowHost.h"
#include "Controller/GlobalShortcuts.h"
#include "Controller/PinnedWindows.h"
#include "Controller/ScreenshotSelection.h"
#include "Controller/ThumbnailCards.h"
#include "Editor/Window/ScreenshotEditorImportedImageLayout.h"
#include "Imaging/PictureFile.h"
#include "Library/VisualMemorySourceCollector.h"
#include "Preferences/AppPreferences.h"
#include "Shell/Log/LogTexts.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"
#include "Windows/ProgramWindows.h"

namespace duzedi {

namespace {

ScreenshotToolbarImplementation preferredToolbars()
{
    const bool isClassic = UserDefaults::standard()
                               .boolean(QStringLiteral("ruzidizo.screenshotToolbar.useAppKitFallback"))
                               .value_or(false);
    return isClassic ? ScreenshotToolbarImplementation::appKit : ScreenshotToolbarImplementation::swiftUI;
}

/// The screen that shows most of a rectangle, else the one with the pointer.
ScreenInfo screenFor(const std::optional<Rect> &frame)
{
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = space.screenFor(frame.value_or(Rect::at(globalPointer(), {1, 1})));
    return screen ? *screen : ScreenInfo();
}

}

ScreenshotEditing::ScreenshotEditing(FlowHost &host, Services services)
    : m_host(host)
    , m_services(services)
{
}

ScreenshotEditing::~ScreenshotEditing() = default;

void ScreenshotEditing::edit(const CapturedScreenshot &shot, ScreenshotEditorInitialInteractionMode mode)
{
    const ScreenSelectionResult &selection = shot.selection;
    const ScreenInfo &screen = selection.screen;
    open({.canvas = {.content = {.fullSnapshotImage = selection.screenSnapshotImage,
                                 .selectionImage = shot.image,
                                 .captureSource = selection.captureSource,
                                 .captureRect = selection.rect,
                                 .screenFrame = screen.frame,
                                 .pixelScale = screen.scale},
                     .visibleFrame = screen.visibleFrame,
                     .toolbarImplementation = preferredToolbars()},
          .screen = screen,
          .initialInteractionMode = mode,
          .overlay = selection.overlay},
         {.source = shot.source, .context = {screen.displayID, selection.rect}});
}

void ScreenshotEditing::annotate(PinnedScreenshotWindowController &pin)
{
    if (isOpen() || !countsAsIdle(m_host.state()))
        return;
    annotateImage(pin.image(), screenFor(pin.frame()),
                  {.source = VisualMemorySourceCollector::currentSource(), .pin = &pin});
}

void ScreenshotEditing::annotate(const FloatingThumbnailItem &card)
{
    if (isOpen() || !countsAsIdle(m_host.state()))
        return;
    Subject subject{.source = card.source, .card = card.id};
    if (card.ownership == FloatingThumbnailOwnership::temporary)
        subject.temporaryFile = card.url;
    annotateImage(card.image, screenFor(card.captureFrame), subject);
}

void ScreenshotEditing::annotate(const VisualMemoryItem &item)
{
    if (isOpen() || !countsAsIdle(m_host.state()))
        return;
    m_host.prepareCapture([this, item] {
        m_activity = m_host.activities().begin(AppViewState::takingScreenshot);
        const auto load = [path = item.url.toLocalFile()] { return readPicture(path); };
        inBackground(this, load, [this, item](const QImage &image) {
            if (image.isNull()) {
                RuntimeLogger::log(QStringLiteral("visualMemory annotation load failed url=") + item.url.path());
                m_activity.reset();
                m_host.showError(text(L10nKey::errorVisualMemoryImageLoadFailed));
                return;
            }
            annotateImage(image, screenFor(std::nullopt),
                          {.source = {item.sourceApp, item.sourceWindow, item.sourceURL}, .isKeptInLibrary = true});
        });
    });
}

/// In the middle of the screen as it is, without our own windows.
void ScreenshotEditing::annotateImage(const QImage &image, const ScreenInfo &screen, const Subject &subject)
{
    const auto context = ScreenCaptureService::makeContext(screen);
    if (!context) {
        m_activity.reset();
        m_host.showError(errorDescription(context.error()));
        return;
    }
    if (subject.pin)
        subject.pin->hideWindow();
    m_activity = m_host.activities().begin(AppViewState::takingScreenshot);
    ScreenCaptureService::captureDisplayImage(
        *context, {}, this, [this, image, screen, subject](const std::optional<QImage> &backdrop) {
            const Size size{image.width() / screen.scale, image.height() / screen.scale}; // pixel for pixel
            const Rect frame = ScreenshotEditorImportedImageLayout::displayRect(size, screen.frame);
            Subject shown = subject;
            shown.context = {screen.displayID, frame};
            open({.canvas = {.content = {.fullSnapshotImage = backdrop.value_or(QImage()),
                                         .selectionImage = image,
                                         .captureRect = frame,
                                         .screenFrame = screen.frame,
                                         .pixelScale = screen.scale,
                                         .isExistingImage = true},
                             .visibleFrame = screen.visibleFrame,
                             .toolbarImplementation = ScreenshotToolbarImplementation::appKit},
                  .screen = screen},
                 shown);
        });
}

void ScreenshotEditing::open(ScreenshotEditorController::Options options, const Subject &subject)
{
    keepAsCard();
    options.canvas.preferences = m_host.preferences();
    m_subject = subject;
    m_windowBefore = activeWindow();
    m_editor =
        std::make_unique<ScreenshotEditorController>(options, m_services.clipboard, m_services.shortcuts.registry());

    using Editor = ScreenshotEditorController;
    connect(m_editor.get(), &Editor::hotkeyScopeActiveChanged, this, &ScreenshotEditing::setHotkeyScopeActive);
    connect(m_editor.get(), &Editor::preferencesChangeRequested, this,
            [this](const PreferencesChange &change) { m_host.rememberInPreferences(change); });
    connect(m_editor.get(), &Editor::saved, this, &ScreenshotEditing::finishSaving);
    connect(m_editor.get(), &Editor::copied, this, &ScreenshotEditing::finishCopying);
    connect(m_editor.get(), &Editor::pinned, this, &ScreenshotEditing::finishPinning);
    connect(m_editor.get(), &Editor::cancelled, this, &ScreenshotEditing::cancel);
    m_editor->showWindow();
}

/// The editor also leaves the screen while its result is made, and comes back when that fails.
void ScreenshotEditing::setHotkeyScopeActive(bool active)
{
    if (active) {
        std::set<GlobalHotkeyAction> preserved;
        if (m_host.preferences().allowNestedScreenshotHotkey)
            preserved.insert(GlobalHotkeyAction::screenshot);
        m_services.shortcuts.suspend(GlobalHotkeySuspensionReason::screenshotEditor, preserved);
    } else {
        m_services.shortcuts.resume(GlobalHotkeySuspensionReason::screenshotEditor);
    }
    m_activity =
        m_host.activities().begin(active ? AppViewState::editingScreenshot : AppViewState::exportingScreenshot);
}

bool ScreenshotEditing::showWindow()
{
    if (m_editor && !m_editor->isFinishing())
        m_editor->showWindow();
    return isOpen();
}

void ScreenshotEditing::setAside()
{
    if (m_editor)
        m_editor->hideWindow();
}

void ScreenshotEditing::keepAsCard()
{
    if (!m_editor)
        return;
    const CanvasState state = m_editor->finishEditing();
    const Subject subject = close();
    if (state.isExistingImage && !state.isEdited())
        return;
    const auto picture = renderResult(state);
    if (picture && !replaceOriginal(subject, picture->image))
        keepCard(subject, picture->image);
}

void ScreenshotEditing::keepCard(const Subject &subject, const QImage &image, const std::optional<QUrl> &file)
{
    const FloatingThumbnailItem card{.url = file.value_or(QUrl()),
                                     .image = image,
                                     .displayID = subject.context.displayID,
                                     .captureFrame = subject.context.captureFrame,
                                     .source = subject.source};
    if (file)
        m_services.cards.show(card);
    else
        m_services.cards.keep(card);
}

bool ScreenshotEditing::replaceOriginal(const Subject &subject, const QImage &image, const std::optional<QUrl> &file)
{
    if (subject.pin) {
        subject.pin->replaceImage(image, file);
    } else if (!subject.temporaryFile.isEmpty()) {
        removeCard(subject);
        keepCard(subject, image, file);
    } else {
        return false;
    }
    return true;
}

void ScreenshotEditing::finishSaving(const QUrl &file, const QImage &image)
{
    RuntimeLogger::log(QStringLiteral("screenshot editor finish outcome=success"));
    const Subject subject = close();
    removeCard(subject);
    if (subject.pin)
        subject.pin->replaceImage(image, file);
    m_services.results.succeed({.file = {file, ExportKind::screenshot, subject.source},
                                .context = subject.context,
                                .isKeptInLibrary = subject.isKeptInLibrary});
}

void ScreenshotEditing::finishCopying(const QImage &image)
{
    const bool persists = m_host.preferences().saveScreenshotToVisualMemory || m_subject.isKeptInLibrary;
    RuntimeLogger::log(QStringLiteral("screenshot editor copy persists=") + logText(persists));
    const bool isEdited = m_editor->finishEditing().isEdited();
    Subject subject = close();
    subject.activity.reset(); // the rest goes on unseen
    // One file is enough: a card that has none of its own yet shows that of the copy, edited or not.
    const auto settle = [this, subject, image, isEdited](const std::optional<QUrl> &file) {
        if (isEdited || (file && !subject.pin))
            replaceOriginal(subject, image, file);
    };
    if (persists)
        m_services.results.persistCopy(image, subject.source, settle);
    else
        settle({});
    m_host.setLastMessage(text(L10nKey::messageScreenshotCopied));
}

void ScreenshotEditing::finishPinning(const QImage &image, const Rect &frame)
{
    RuntimeLogger::log(QStringLiteral("screenshot editor pin"));
    if (!m_subject.pin)
        m_services.pins.pinScreenshot({.image = image, .frame = frame, .source = m_subject.source});
    else if (m_editor->finishEditing().isEdited())
        replaceOriginal(m_subject, image);
    removeCard(close());
    activateWindow(m_windowBefore); // else some window managers give the keyboard to the pin
    m_host.setLastMessage(text(L10nKey::messageScreenshotPinned));
}

void ScreenshotEditing::cancel()
{
    RuntimeLogger::log(QStringLiteral("screenshot editor cancel"));
    close();
}

ScreenshotEditing::Subject ScreenshotEditing::close()
{
    m_editor->disconnect(this);
    m_editor.reset();
    m_services.shortcuts.resume(GlobalHotkeySuspensionReason::screenshotEditor);
    if (m_subject.pin)
        m_subject.pin->showWindow();
    Subject subject = std::exchange(m_subject, {});
    subject.activity = std::exchange(m_activity, {});
    return subject;
}

void ScreenshotEditing::removeCard(const Subject &subject)
{
    if (!subject.card)
        return;
    m_services.cards.remove(*subject.card);
    m_services.cards.dropTemporaryFile(subject.temporaryFile);
}

}
