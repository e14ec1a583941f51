#pragma once

#include "Background/BackgroundPictureFile.h"
#include "Background/Panel/BackgroundPanelState.h"
#include "Editor/Canvas/CanvasState.h"
#include "Editor/Canvas/FloatingPanelPlacement.h"
#include "Editor/Input/StyleChoice.h"
#include "Editor/Model/BackgroundEyedropperSession.h"

#include <QColor>
#include <QObject>
#include <QTimer>

#include <functional>

namespace duzedi {

class ScreenshotBackgroundPanelView;
class UpwardView;

/// The background's part of the editor: opens its panel, and turns what the user wants there into changes of the state
/// and the preferences.
class BackgroundInspector : public QObject {
    Q_OBJECT

public:
    using Remember = std::function<void(const PreferencesChange &)>;

    /// `preferences` is the canvas's own copy, which `remember` changes as well.
    BackgroundInspector(CanvasState &state, const AppPreferences &preferences, const ScreenInfo &screen,
                        Remember remember, UpwardView *canvas);

    /// The state was changed here.
    std::function<void()> onChanged;
    std::function<void(BackgroundEyedropperScope, std::function<void(const QColor &)>)> onPickColor;

    /// The background that the user wants from the start, and its panel.
    void begin(bool isFreshCapture);
    /// Shows the panel, with a background if there is none yet, or hides it.
    void toggle();
    void closePanel();
    [[nodiscard]] bool isOpen() const { return m_isOpen; }

    /// Shows the state, and keeps the panel and the canvas in their places. Returns the room for the editor's bars.
    RoomForBars update(const Rect &container, double toolbarWidth);
    /// Writes down what was chosen last. It is done by itself a moment after each change.
    void rememberComposition();

private:
    void createPanel();
    void open();
    void removeBackground();
    void arrange();
    void setStage(const Rect &room);
    [[nodiscard]] Rect besideToolbar(Rect panel) const;
    [[nodiscard]] Rect panelFrame() const;
    void showPanel();

    void change(const BackgroundComposition &composition, const std::optional<QString> &savedPresetID = {});
    void begin(const InitialBackground &background);
    /// Once its picture is there.
    void apply(const BackgroundComposition &composition, const std::optional<QString> &savedPresetID);
    void show(const BackgroundComposition &composition, const std::optional<QString> &savedPresetID,
              const std::shared_ptr<const BackgroundPicture> &picture);
    [[nodiscard]] InitialBackground initial() const;
    /// What is shown, or what a change begins with.
    [[nodiscard]] BackgroundComposition composition() const;

    void chooseImage();
    void selectPreset(const QString &id);
    void savePreset();
    void addPreset(const QString &name);
    void selectSaved(const QString &id);
    void replacePreset(const QString &id);
    void renamePreset(const QString &id);
    void deletePreset(const QString &id);
    [[nodiscard]] const SavedBackgroundPreset *preset(const QString &id) const;

    CanvasState &m_state;
    const AppPreferences &m_preferences;
    ScreenInfo m_screen;
    Remember m_remember;
    UpwardView *m_canvas;
    ScreenshotBackgroundPanelView *m_panel = nullptr; // made when it is needed
    Rect m_container;
    double m_toolbarWidth = 0;
    Rect m_panelFrame; // empty until the panel has a place
    bool m_isOpen = false;
    std::optional<EditorPhase> m_phaseBefore; // while the background is as the panel's button has brought it
    std::optional<BackgroundPanelState> m_shown;
    std::optional<BackgroundComposition> m_remembered;
    QTimer m_rememberSoon;
    int m_lastPicture = 0; // an older one that comes late is dropped
};

}
