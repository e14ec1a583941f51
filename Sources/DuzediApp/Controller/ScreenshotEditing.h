#pragma once

#include "Controller/Activities.h"
#include "Controller/ExportResults.h"
#include "Editor/Window/ScreenshotEditorController.h"
#include "Pins/PinnedScreenshotWindowController.h"
#include "X11/XConnection.h"

#include <QPointer>

namespace duzedi {

class GlobalShortcuts;
class PinnedWindows;
struct CapturedScreenshot;
struct FloatingThumbnailItem;

/// The open editor, of which there is at most one, and what becomes of its result.
class ScreenshotEditing : public QObject {
public:
    struct Services {
        Clipboard &clipboard;
        GlobalShortcuts &shortcuts;
        ExportResults &results;
        ThumbnailCards &cards;
        PinnedWindows &pins;
    };
    ScreenshotEditing(FlowHost &host, Services services);
    ~ScreenshotEditing() override;

    /// A picture that is being edited already becomes a card.
    void edit(const CapturedScreenshot &shot, ScreenshotEditorInitialInteractionMode mode);
    /// The pin is out of sight meanwhile, and has the new picture afterwards.
    void annotate(PinnedScreenshotWindowController &pin);
    /// The result takes the card's place.
    void annotate(const FloatingThumbnailItem &card);
    /// The result becomes another item of the library, from the same source.
    void annotate(const VisualMemoryItem &item);

    /// Takes the editor out of sight, so that something else can be captured.
    void setAside();
    [[nodiscard]] bool isOpen() const { return m_editor != nullptr; }
    /// Brings the open editor to the front; false when there is none.
    bool showWindow();
    /// Closes the editor. What would be lost with it becomes a card.
    void keepAsCard();

private:
    /// Where the picture comes from, and what its result replaces.
    struct Subject {
        VisualMemorySource source;
        FloatingThumbnailPresentationContext context;
        QPointer<PinnedScreenshotWindowController> pin;
        std::optional<QUuid> card;
        QUrl temporaryFile; // of the card
        bool isKeptInLibrary = false; // whatever the preferences say
        Activity activity; // lasts until the result has arrived
    };

    void open(ScreenshotEditorController::Options options, const Subject &subject);
    void annotateImage(const QImage &image, const ScreenInfo &screen, const Subject &subject);
    void setHotkeyScopeActive(bool active);

    void finishSaving(const QUrl &file, const QImage &image);
    void finishCopying(const QImage &image);
    void finishPinning(const QImage &image, const Rect &frame);
    void cancel();
    Subject close();
    void removeCard(const Subject &subject);
    /// Puts the edited picture where the original was, which may show what the user has hidden since. Returns whether
    /// there was such a place. `file` is the picture's own, if it has one already.
    bool replaceOriginal(const Subject &subject, const QImage &image, const std::optional<QUrl> &file = {});
    void keepCard(const Subject &subject, const QImage &image, const std::optional<QUrl> &file = {});

    FlowHost &m_host;
    Services m_services;
    std::unique_ptr<ScreenshotEditorController> m_editor;
    Subject m_subject;
    Activity m_activity;
    XWindow m_windowBefore = 0; // the one that the user worked in
};

}
