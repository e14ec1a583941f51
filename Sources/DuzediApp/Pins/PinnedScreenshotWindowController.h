#pragma once

#include "Geometry/Rect.h"
#include "Memory/VisualMemoryItem.h"
#include "Preferences/BehaviourChoices.h"

#include <QImage>
#include <QObject>
#include <QUrl>

#include <optional>

namespace duzedi {

class Clipboard;
class PinnedScreenshotContentView;
class PinnedScreenshotWindow;

/// A picture that stays on the screen above other windows. Its owner may delete it in any of the signals.
class PinnedScreenshotWindowController : public QObject {
    Q_OBJECT

public:
    struct Options {
        QImage image;
        Rect frame; // global
        std::optional<QUrl> backingURL; // the file that the image came from
        VisualMemorySource source;
        PinnedMouseDoubleClickAction leftDoubleClickAction = PinnedMouseDoubleClickAction::close;
        bool showsOpacityControl = false;
    };

    PinnedScreenshotWindowController(const Options &options, Clipboard &clipboard);
    ~PinnedScreenshotWindowController() override;

    [[nodiscard]] const QImage &image() const;
    [[nodiscard]] const std::optional<QUrl> &backingURL() const { return m_backingURL; }
    [[nodiscard]] const VisualMemorySource &source() const { return m_source; }
    [[nodiscard]] Rect frame() const;

    /// Without taking the keyboard from the program that has it.
    void showWindow();
    /// Out of sight, for as long as its picture is annotated. Place and opacity stay.
    void hideWindow();
    void requestClose();
    /// Puts another picture in its place, as after annotation. The earlier one's file is none of its own.
    void replaceImage(const QImage &image, const std::optional<QUrl> &backingURL = {});
    /// For a picture that has got its file by now.
    void setBackingURL(const QUrl &file) { m_backingURL = file; }
    void setShowsOpacityControl(bool shows);

Q_SIGNALS:
    void selected();
    /// Once, by whatever way the user closed it.
    void closed();
    void imageReplaced(const std::optional<QUrl> &earlierFile);
    void annotateRequested();
    void deleteRequested();

private:
    PinnedScreenshotContentView *m_content;
    PinnedScreenshotWindow *m_window;
    std::optional<QUrl> m_backingURL;
    VisualMemorySource m_source;
};

}
