#pragma once

#include "Editor/Canvas/InitialCanvasState.h"
#include "Editor/Input/AnnotatingMode.h"
#include "Editor/Input/ClickCounter.h"
#include "Editor/Input/ColorPickingMode.h"
#include "Editor/Input/StyleChoice.h"
#include "Editor/Input/TextInput.h"
#include "Editor/Painting/CanvasPainter.h"
#include "Editor/TextMode/TextMode.h"
#include "Editor/Toolbars/ScreenshotToolbarImplementation.h"
#include "Hotkeys/HotkeyConfiguration.h"
#include "Screen/UpwardView.h"

#include <QBasicTimer>
#include <QElapsedTimer>

#include <chrono>
#include <functional>

namespace duzedi {

class Clipboard;
class BackgroundInspector;
class EditorBars;
class TextPanel;

/// What an editor's canvas is made for.
struct ScreenshotEditorOptions {
    CanvasContent content; // without a selection image the selection is cut out of the snapshot
    Rect visibleFrame; // global: the screen without its panels, for the bars
    AppPreferences preferences;
    ScreenshotToolbarImplementation toolbarImplementation = ScreenshotToolbarImplementation::swiftUI;
};

/// The editor's canvas: as large as its screen, with the screenshot, its annotations and the bars around it. It hands
/// the pointer and the keyboard to the current mode, and shows what became of its state.
class ScreenshotEditorContentView : public UpwardView {
    Q_OBJECT

public:
    ScreenshotEditorContentView(const ScreenshotEditorOptions &options, Clipboard &clipboard,
                                QWidget *parent = nullptr);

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

    [[nodiscard]] const CanvasState &state() const { return m_state; }
    [[nodiscard]] const AppPreferences &preferences() const { return m_preferences; }
    /// Ends what is being typed, so that the state holds all there is to render.
    const CanvasState &finishEditing();

    /// `source` says how the shortcut came here: "registeredHotkey" from one that works everywhere.
    void performEditorHotkey(EditorHotkeyAction action, const QString &source);
    void start(ScreenshotEditorInitialInteractionMode mode);
    /// For a picture of the screen that arrives after the editor was opened.
    void updateFullSnapshotImage(const QImage &image);

    [[nodiscard]] QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

protected:
    bool event(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override { mousePressEvent(event); }
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void inputMethodEvent(QInputMethodEvent *event) override;
    void timerEvent(QTimerEvent *event) override;

private:
    void connectBars();
    void connectBackground();
    [[nodiscard]] CanvasMode &mode(EditorInteractionMode mode);
    [[nodiscard]] CanvasMode &mode() { return mode(m_state.interactionMode); }
    void leaveField(QKeyEvent *event);
    void pressKey(QKeyEvent *event);

    void undo();
    void toggleTextMode();
    void translate();
    void placeTextPanel();
    void toggleBackground();
    void startPicking(BackgroundEyedropperScope scope, const std::function<void(const QColor &)> &onPicked);
    void performDoubleClickAction(Qt::MouseButton button);
    /// May end the canvas, so nothing can follow.
    void request(EditorHotkeyAction action, const QString &source);
    void requestCancel();
    void remember(const PreferencesChange &change);
    [[nodiscard]] std::chrono::milliseconds age() const;

    /// Shows what has changed since the last time, before the next event is read.
    void refresh();
    void showBars();
    void showTyping();

    AppPreferences m_preferences;
    Rect m_container; // for the bars
    CanvasState m_state;
    CanvasState m_shown; // what was painted last
    CanvasPainter m_painter;
    TextInput m_text;
    AnnotatingMode m_annotating;
    ColorPickingMode m_colorPicking;
    TextPanel *m_textPanel;
    TextMode m_textMode;
    StyleChoice m_style;
    EditorBars *m_bars;
    BackgroundInspector *m_background;
    ClickCounter m_clicks;
    QBasicTimer m_caretTimer;
    QElapsedTimer m_presentationStartedAt;
};

}
