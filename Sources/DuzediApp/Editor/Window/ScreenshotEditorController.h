#pragma once

#include "Editor/Window/EditorHotkeys.h"
#include "Editor/Window/EditorResult.h"
#include "Editor/Window/ScreenshotEditorContentView.h"
#include "Screen/ScreenSpace.h"
#include "Windows/KeyboardWatch.h"

#include <QObject>

#include <memory>

namespace duzedi {

class ScreenshotEditorWindow;

/// One screenshot being annotated: the canvas in its window, the shortcuts that go with it, and the ways it ends.
/// Its owner may delete it in each signal that ends it. When a result can't be made, the editor comes back as it was
/// and tells the user; the owner hears nothing.
class ScreenshotEditorController : public QObject {
    Q_OBJECT

public:
    struct Options {
        ScreenshotEditorOptions canvas;
        ScreenInfo screen;
        ScreenshotEditorInitialInteractionMode initialInteractionMode = ScreenshotEditorInitialInteractionMode::normal;
        std::shared_ptr<void> overlay; // let go of when the editor is there, so that the screen never shows between
    };

    /// Both services must live longer.
    ScreenshotEditorController(const Options &options, Clipboard &clipboard, HotkeyRegistry &hotkeys);
    ~ScreenshotEditorController() override;

    /// Also brings an open editor to the front again.
    void showWindow();
    /// Out of sight with all that is in it, until `showWindow`.
    void hideWindow();
    /// Its result is being made.
    [[nodiscard]] bool isFinishing() const { return m_isFinishing; }
    /// All there is to render, also what is being typed.
    [[nodiscard]] const CanvasState &finishEditing() { return m_canvas->finishEditing(); }
    /// For a picture of the screen that arrives after the editor was opened.
    void updateFullSnapshotImage(const QImage &image);

Q_SIGNALS:
    /// The global shortcuts have to rest for as long as this is true.
    void hotkeyScopeActiveChanged(bool active);
    void preferencesChangeRequested(const duzedi::PreferencesChange &change);

    /// The file is in the export folder, and the picture on the clipboard.
    void saved(const QUrl &file, const QImage &image);
    void copied(const QImage &image);
    /// `frame` is where the picture stands on the screen. The editor is still in sight: show the pin before it goes.
    void pinned(const QImage &image, const duzedi::Rect &frame);
    void cancelled();

private:
    using Work = std::function<tl::expected<EditorResult, EditorFailure>(const CanvasState &)>;
    using Done = std::function<void(const EditorResult &)>;

    void connectCanvas();
    void activate(bool mayRetry);
    void logPresentationState(const QString &event) const;
    void watchKeyboard();
    void updateHotkeys();
    void updateEscape();

    void save();
    void copy();
    void pin();
    /// Does the work on what is annotated now, in the background, and once at a time.
    void finish(const Work &work, Done done);
    void comeBack(const EditorFailure &failure);

    Clipboard &m_clipboard;
    ScreenInfo m_screen;
    std::shared_ptr<void> m_overlay;
    ScreenshotEditorContentView *m_canvas;
    ScreenshotEditorWindow *m_window;
    EditorHotkeys m_hotkeys;
    HotkeyRegistry &m_registry;
    std::unique_ptr<KeyboardWatch> m_keyboard; // once the window is there
    HotkeyHandle m_escape; // until the window is there to get the key itself
    bool m_isShown = false;
    bool m_isTyping = false;
    bool m_isFinishing = false;
};

}
