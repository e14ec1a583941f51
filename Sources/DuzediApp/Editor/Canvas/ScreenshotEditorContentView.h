#pragma once

#include "Editor/Canvas/InitialCanvasState.h"
#include "Editor/Toolbars/ScreenshotToolbarImplementation.h"
#include "Hotkeys/HotkeyConfiguration.h"
#include "Screen/UpwardView.h"

#include <functional>
#include <memory>

namespace duzedi {

class Clipboard;

using PreferencesChange = std::function<void(AppPreferences &)>;

/// What an editor's canvas is made for.
struct ScreenshotEditorOptions {
    CanvasContent content; // without a selection image the selection is cut out of the snapshot
    Rect visibleFrame; // global: the screen without its panels, for the bars
    AppPreferences preferences;
    ScreenshotToolbarImplementation toolbarImplementation = ScreenshotToolbarImplementation::swiftUI;
};

/// The editor's canvas: as large as its screen, with the screenshot, its annotations and the bars around it. It turns
/// the pointer and the keyboard into changes of its state, and shows them.
class ScreenshotEditorContentView : public UpwardView {
    Q_OBJECT

public:
    ScreenshotEditorContentView(const ScreenshotEditorOptions &options, Clipboard &clipboard,
                                QWidget *parent = nullptr);
    ~ScreenshotEditorContentView() override;

    // The user's requests, once it is safe to follow them. The editor stays as it is until its owner closes it, so a
    // failure loses nothing.
    std::function<void()> onSave;
    std::function<void()> onCopy;
    std::function<void()> onPin;
    std::function<void()> onCancel;
    /// A choice to be remembered. The canvas has made it in its own copy already.
    std::function<void(const PreferencesChange &)> onUpdatePreferences;
    /// While a text is typed, it needs every key: the editor's shortcuts have to be given back for that time.
    std::function<void(bool)> onTypingChanged;

    [[nodiscard]] const CanvasState &state() const;
    [[nodiscard]] const AppPreferences &preferences() const;
    /// Ends what is being typed, so that the state holds all there is to render.
    const CanvasState &finishEditing();

    /// `source` says how the shortcut came here: "registeredHotkey" from one that works everywhere.
    void performEditorHotkey(EditorHotkeyAction action, const QString &source);
    /// For a picture of the screen that arrives after the editor was opened.
    void updateFullSnapshotImage(const QImage &image);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    struct Parts;
    std::unique_ptr<Parts> m_parts;
};

}
