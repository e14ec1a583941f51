#include "Controller/PinnedWindows.h"

#include "Clipboard/Clipboard.h"
#include "Clipboard/SelectedText.h"
#include "Controller/FlowHost.h"
#include "Controller/GlobalShortcuts.h"
#include "Controller/ThumbnailCards.h"
#include "Pins/PinnedScreenshotReplacementPolicy.h"
#include "Preferences/AppPreferences.h"
#include "Screen/ImageSpace.h"
#include "Screen/ScreenSpace.h"
#include "Shell/Log/RuntimeLogger.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Threads/Background.h"

#include <algorithm>

namespace duzedi {

namespace {

/// The object may be in the middle of a signal.
template <typename T>
void release(std::vector<std::unique_ptr<T>> &owners, const T *object)
{
    const auto found =
        std::find_if(owners.begin(), owners.end(), [&](const auto &owner) { return owner.get() == object; });
    if (found == owners.end())
        return;
    found->release()->deleteLater();
    owners.erase(found);
}

/// Where a picture was captured; one of another shape fits into the screen instead.
Rect pinFrame(const FloatingThumbnailItem &card)
{
    if (card.captureFrame && card.kind == ExportKind::screenshot)
        return *card.captureFrame;
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = card.displayID ? space.screenWithID(*card.displayID) : nullptr;
    const Rect room = (screen ? screen : space.primary())->visibleFrame;
    return PinnedScreenshotReplacementPolicy::frame(room, pixelSize(card.image), room);
}

}

PinnedWindows::PinnedWindows(FlowHost &host, Services services)
    : m_host(host)
    , m_services(services)
{
    m_services.shortcuts.setPinnedScreenshotEscape([this] { closeSelectedOrNewest(); });
}

PinnedWindows::~PinnedWindows() = default;

ProgramActions PinnedWindows::actions()
{
    return {{.start = [this] { pinText(); }, .shortcut = GlobalHotkeyAction::pinClipboardText}};
}

void PinnedWindows::pinScreenshot(const Picture &picture)
{
    const AppPreferences &preferences = m_host.preferences();
    m_screenshots.push_back(std::make_unique<Pin>(
        Pin::Options{
            .image = picture.image,
            .frame = picture.frame,
            .backingURL = picture.backingURL,
            .source = picture.source,
            .leftDoubleClickAction = picture.leftDoubleClickAction.value_or(preferences.pinnedLeftDoubleClickAction),
            .showsOpacityControl = preferences.showsPinnedScreenshotOpacityControl,
        },
        m_services.clipboard));
    Pin *pin = m_screenshots.back().get();
    connect(pin, &Pin::selected, this, [this, pin] { m_selected = pin; });
    connect(pin, &Pin::annotateRequested, this, [this, pin] { onAnnotate(*pin); });
    connect(pin, &Pin::deleteRequested, this, [this, pin] { deleteWithFile(pin); });
    connect(pin, &Pin::closed, this, [this, pin] { forget(pin); });
    connect(pin, &Pin::imageReplaced, this, [this, pin](const std::optional<QUrl> &earlierFile) {
        if (earlierFile)
            m_files.remove(*earlierFile);
        keepInFile(pin);
    });
    keepInFile(pin);
    pin->showWindow();
    update();
}

void PinnedWindows::pinCard(const FloatingThumbnailItem &card)
{
    pinScreenshot({.image = card.image,
                   .frame = pinFrame(card),
                   .backingURL = card.url,
                   .source = card.source,
                   .leftDoubleClickAction = PinnedMouseDoubleClickAction::close});
    m_services.cards.remove(card.id);
}

void PinnedWindows::pinText()
{
    inBackground(this, &selectedTextOfActiveWindow, [this](const QString &selected) {
        if (!selected.trimmed().isEmpty()) {
            presentText(selected);
            return;
        }
        m_services.clipboard.read(ClipboardKind::text, this, [this](const ClipboardContents &contents) {
            if (contents.text.trimmed().isEmpty())
                m_host.showError(text(L10nKey::messageNoClipboardTextToPin));
            else
                presentText(contents.text);
        });
    });
}

void PinnedWindows::presentText(const QString &content)
{
    const AppPreferences &preferences = m_host.preferences();
    m_texts.push_back(std::make_unique<PinnedTextWindowController>(
        PinnedTextOptions{content, preferences.pinnedLeftDoubleClickAction, preferences.pinnedRightDoubleClickAction},
        m_services.clipboard));
    PinnedTextWindowController *note = m_texts.back().get();
    connect(note, &PinnedTextWindowController::closed, this, [this, note] { release(m_texts, note); });
    note->showWindow();
    m_host.setLastMessage(text(L10nKey::messageClipboardTextPinned));
}

void PinnedWindows::update()
{
    const AppPreferences &preferences = m_host.preferences();
    for (const auto &pin : m_screenshots)
        pin->setShowsOpacityControl(preferences.showsPinnedScreenshotOpacityControl);
    m_services.shortcuts.setPinnedScreenshotEscapeEnabled(preferences.closesPinnedScreenshotWithEscape
                                                          && !m_screenshots.empty() && countsAsIdle(m_host.state())
                                                          && !m_services.shortcuts.isSuspended());
}

void PinnedWindows::keepInFile(Pin *pin)
{
    if (pin->backingURL())
        return;
    const auto write = [files = m_files, image = pin->image()] { return files.store(image, Date::now()); };
    const auto done = [this, pin, key = pin->image().cacheKey()](const auto &file) {
        const bool isWanted = std::any_of(m_screenshots.begin(), m_screenshots.end(), [&](const auto &candidate) {
            return candidate.get() == pin && !pin->backingURL() && pin->image().cacheKey() == key;
        });
        if (!file)
            RuntimeLogger::log(QStringLiteral("pinned screenshot store failed error=") + file.error().text());
        else if (isWanted)
            pin->setBackingURL(*file);
        else
            m_files.remove(*file);
    };
    inBackground(this, write, done);
}

void PinnedWindows::tearDown()
{
    for (const auto &pin : m_screenshots) {
        const auto file = pin->backingURL() ? tl::expected<QUrl, FileError>(*pin->backingURL())
                                            : m_files.store(pin->image(), Date::now()); // the disk may have room now
        if (file)
            m_services.cards.saveTemporaryFile(*file, pin->source());
        else
            m_host.showError(text(L10nKey::errorEditorEncodeFailed));
    }
    m_screenshots.clear();
    m_texts.clear();
}

void PinnedWindows::closeSelectedOrNewest()
{
    if (m_screenshots.empty())
        return;
    Pin *pin = m_selected ? m_selected.get() : m_screenshots.back().get();
    m_selected.clear();
    pin->requestClose();
}

void PinnedWindows::forget(const Pin *pin)
{
    if (pin->backingURL())
        m_files.remove(*pin->backingURL());
    if (m_selected == pin)
        m_selected.clear();
    release(m_screenshots, pin);
    update();
}

void PinnedWindows::deleteWithFile(Pin *pin)
{
    if (const auto &file = pin->backingURL(); file && !m_files.contains(*file))
        m_services.records.deleteFile(*file, [this, pin = QPointer(pin)] {
            if (pin)
                forget(pin);
        });
    else
        forget(pin);
}

}
