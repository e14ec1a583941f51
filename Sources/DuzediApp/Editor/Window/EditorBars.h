#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Model/BackgroundEyedropperSession.h"
#include "Editor/Toolbars/ScreenshotToolbarImplementation.h"
#include "Editor/Window/CanvasLayout.h"
#include "Hotkeys/HotkeyConfiguration.h"
#include "Preferences/AppPreferences.h"

#include <QObject>

#include <functional>

namespace duzedi {

class AnnotationStyleToolbarView;
class BackgroundColorPickerPopoverView;
class ScreenshotToolbarSecondaryView;
class ScreenshotToolbarView;
class StyleChoice;
class UpwardView;

/// The bars that float on the canvas, and the colour picker with them. What is chosen there changes the state.
class EditorBars : public QObject {
    Q_OBJECT

public:
    EditorBars(ScreenshotToolbarImplementation implementation, CanvasState &state, StyleChoice &style,
               UpwardView *canvas);

    /// The state was changed here.
    std::function<void()> onChanged;
    std::function<void()> onUndo;
    std::function<void()> onCancel;
    std::function<void()> onToggleBackground;
    /// Save, copy or pin.
    std::function<void(EditorHotkeyAction)> onFinish;
    std::function<void(BackgroundEyedropperScope)> onStartEyedropper;
    std::function<void()> onToggleLiveText;
    std::function<void()> onTranslate;

    /// Shows the state, and puts the bars where they belong now.
    void update(const AppPreferences &preferences, const RoomForBars &room, bool isBackgroundEdited);
    /// Not while a translation runs.
    void setCanTranslate(bool canTranslate) { m_canTranslate = canTranslate; }
    /// Where they stand; empty while hidden.
    [[nodiscard]] const PerBar<Rect> &frames() const { return m_frames; }
    [[nodiscard]] double toolbarWidth() const;
    void showPickedColor();
    /// Returns whether it was open.
    bool closeColorPicker();
    /// The colours go away with the next choice elsewhere.
    void closeColors();
    /// And with the next press beside them. Returns whether that is all it does.
    bool takePressBeside();

private:
    void connectToolbar();
    void connectOptions();
    void connectColors();
    void toggleColorPicker();
    [[nodiscard]] bool isAside() const;

    CanvasState &m_state;
    StyleChoice &m_style;
    UpwardView *m_canvas;
    ScreenshotToolbarView *m_toolbar;
    ScreenshotToolbarSecondaryView *m_options;
    AnnotationStyleToolbarView *m_colors;
    BackgroundColorPickerPopoverView *m_colorPicker;
    Rect m_room; // of the toolbar
    PerBar<Rect> m_frames;
    bool m_canTranslate = true;
    std::optional<Point> m_toolbarOrigin; // where the user dragged it
    Point m_grip; // of the pointer on the toolbar
};

}
