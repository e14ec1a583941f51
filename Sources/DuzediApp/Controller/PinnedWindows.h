#pragma once

#include "Controller/ExportRecords.h"
#include "Controller/ProgramActions.h"
#include "Exports/FloatingThumbnailFileStore.h"
#include "Pins/PinnedScreenshotWindowController.h"
#include "Pins/PinnedTextWindowController.h"

#include <QPointer>

#include <functional>
#include <memory>

namespace duzedi {

class Clipboard;
class GlobalShortcuts;
class ThumbnailCards;
struct FloatingThumbnailItem;

/// Keeps the pictures and texts that are pinned to the screen. A picture that is in no file gets a temporary one:
/// unless the user closes the pin, it goes to the export folder when the program ends.
class PinnedWindows : public QObject {
public:
    struct Services {
        Clipboard &clipboard;
        GlobalShortcuts &shortcuts;
        ExportRecords &records;
        ThumbnailCards &cards;
    };
    PinnedWindows(FlowHost &host, Services services);
    ~PinnedWindows() override;

    [[nodiscard]] ProgramActions actions();
    [[nodiscard]] bool isEmpty() const { return m_screenshots.empty() && m_texts.empty(); }

    using Pin = PinnedScreenshotWindowController;
    std::function<void(Pin &)> onAnnotate;

    struct Picture {
        QImage image;
        Rect frame; // global
        std::optional<QUrl> backingURL;
        VisualMemorySource source;
        std::optional<PinnedMouseDoubleClickAction> leftDoubleClickAction; // else as the user prefers
    };
    void pinScreenshot(const Picture &picture);
    /// Takes the card's place, and the care for its file.
    void pinCard(const FloatingThumbnailItem &card);

    /// To be called with every change of the preferences, the state, or whether shortcuts are suspended.
    void update();
    void tearDown();

private:
    /// What is selected in the program in front, else the text on the clipboard.
    void pinText();
    void presentText(const QString &text);
    void keepInFile(Pin *pin);
    void closeSelectedOrNewest();
    void forget(const Pin *pin);
    void deleteWithFile(Pin *pin);

    FlowHost &m_host;
    Services m_services;
    FloatingThumbnailFileStore m_files;
    std::vector<std::unique_ptr<Pin>> m_screenshots; // the newest last
    std::vector<std::unique_ptr<PinnedTextWindowController>> m_texts;
    QPointer<Pin> m_selected;
};

}
