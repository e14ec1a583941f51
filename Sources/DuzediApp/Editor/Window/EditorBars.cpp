#include "Editor/Window/EditorBars.h"

#include "Editor/Canvas/CanvasStyle.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Input/CanvasLog.h"
#include "Editor/Input/StyleChoice.h"
#include "Editor/Model/AnnotationColorHistory.h"
#include "Editor/Toolbars/AnnotationStyleToolbarView.h"
#include "Editor/Toolbars/ScreenshotToolbarSecondaryView.h"
#include "Editor/Toolbars/ScreenshotToolbarView.h"
#include "Glass/BackgroundColorPickerPopoverView.h"
#include "Screen/UpwardView.h"
#include "Shell/Log/RuntimeLogger.h"

namespace duzedi {

EditorBars::EditorBars(ScreenshotToolbarImplementation implementation, CanvasState &state, StyleChoice &style,
                       UpwardView *canvas)
    : QObject(canvas)
    , m_state(state)
    , m_style(style)
    , m_canvas(canvas)
    , m_toolbar(new ScreenshotToolbarView(implementation, canvas))
    , m_options(new ScreenshotToolbarSecondaryView(implementation, canvas))
    , m_colors(new AnnotationStyleToolbarView(implementation, canvas))
    , m_colorPicker(new BackgroundColorPickerPopoverView(canvas))
{
    m_colors->hide();
    m_colorPicker->hide();
    m_colorPicker->setAttribute(Qt::WA_NoMousePropagation);
    m_colorPicker->setCursor(Qt::ArrowCursor);
    connectToolbar();
    connectOptions();
    connectColors();
}

void EditorBars::connectToolbar()
{
    m_toolbar->onSelectTool = [this](AnnotationTool tool) {
        RuntimeLogger::log(
            QStringLiteral("editor selectTool %1 current=%2").arg(rawValue(tool), logText(m_state.selectedTool)));
        closeColors();
        commitActiveText(m_state);
        toggleTool(m_state, tool);
        onChanged();
    };
    m_toolbar->onToggleStylePanel = [this] {
        if (m_colors->isHidden())
            m_colors->show();
        else
            closeColors();
        onChanged();
    };
    m_toolbar->onUndo = [this] { onUndo(); };
    m_toolbar->onToggleLiveText = [this] { onToggleLiveText(); };
    m_toolbar->onTranslate = [this] { onTranslate(); };
    m_toolbar->onCancel = [this] { onCancel(); };
    m_toolbar->onToggleBackground = [this] {
        closeColors();
        onToggleBackground();
    };
    m_toolbar->onPin = [this] { onFinish(EditorHotkeyAction::pin); };
    m_toolbar->onSave = [this] { onFinish(EditorHotkeyAction::save); };
    m_toolbar->onCopy = [this] { onFinish(EditorHotkeyAction::copy); };
    m_toolbar->onDragBegan = [this](Point pointer) { m_grip = m_canvas->childFrame(m_toolbar).origin() - pointer; };
    m_toolbar->onDragChanged = [this](Point pointer) {
        m_toolbarOrigin = Rect::at(m_grip + pointer, m_toolbar->preferredSize()).movedInside(m_room).origin();
        onChanged();
    };
}

void EditorBars::connectOptions()
{
    const auto choosing = [this](auto choose) {
        return [this, choose](auto value) {
            closeColors();
            choose(m_state, value);
            onChanged();
        };
    };
    m_options->onSelectShapeKind = choosing(chooseShapeKind);
    m_options->onSelectShapeFillMode = choosing(chooseShapeFillMode);
    m_options->onSelectArrowStyle = choosing(chooseArrowStyle);
    m_options->onSelectRedactionMode = choosing(chooseRedactionMode);
    m_options->onSelectTextFontSize =
        choosing([this](CanvasState &, double size) { m_style.selectTextFontSize(size); });
    m_options->onSelectAnnotationStrokeWidth =
        choosing([this](CanvasState &, double width) { m_style.selectStrokeWidth(width); });
}

void EditorBars::connectColors()
{
    m_colors->onSelectColor = [this](const QColor &color) {
        m_style.selectColor(color);
        showPickedColor();
        onChanged();
    };
    m_colors->onOpenColorEditor = [this] {
        toggleColorPicker();
        onChanged();
    };
    m_colorPicker->onColorChange = [this](const QColor &color) {
        m_style.previewColor(color);
        m_canvas->setFocus();
        onChanged();
    };
    m_colorPicker->onStartEyedropper = [this](bool inScreenshotOnly) {
        onStartEyedropper(inScreenshotOnly ? BackgroundEyedropperScope::screenshot : BackgroundEyedropperScope::screen);
    };
}

void EditorBars::toggleColorPicker()
{
    if (closeColorPicker())
        return;
    showPickedColor();
    m_style.beginPicking();
    m_colorPicker->show();
}

void EditorBars::showPickedColor()
{
    m_colorPicker->setColor(m_state.style.color);
}

bool EditorBars::closeColorPicker()
{
    if (m_colorPicker->isHidden())
        return false;
    m_style.endPicking();
    m_colorPicker->hide();
    return true;
}

void EditorBars::closeColors()
{
    closeColorPicker();
    m_colors->hide();
}

bool EditorBars::takePressBeside()
{
    if (isAside())
        return false;
    if (closeColorPicker())
        return true;
    m_colors->hide();
    return false;
}

/// Nothing may lie over the picture while a colour is picked from it. What is open waits for the colour.
bool EditorBars::isAside() const
{
    return m_state.interactionMode == EditorInteractionMode::colorPicking;
}

double EditorBars::toolbarWidth() const
{
    return m_toolbar->preferredSize().width;
}

void EditorBars::update(const AppPreferences &preferences, const RoomForBars &room, bool isBackgroundEdited)
{
    const EditorToolbarState shown{
        .selectedTool = m_state.selectedTool,
        .style = m_state.style,
        .strokeWidth = currentStrokeWidth(m_state),
        .recentColors = AnnotationColorHistory::colors(preferences.recentAnnotationColorHexes),
        .canUndo = !m_state.undoStack.empty() || m_state.activeText,
        .canTranslate = m_canTranslate,
        .isBackgroundSelected = m_state.background || isBackgroundEdited,
        .isTextRecognitionSelected = m_state.interactionMode == EditorInteractionMode::classicOCR};
    m_toolbar->showState(shown);
    m_options->showState(shown);
    m_colors->showState(shown);
    const QRect picture = m_canvas->space().down(m_state.pictureFrame()).toRect();
    for (EditorToolbar *bar : std::initializer_list<EditorToolbar *>{m_toolbar, m_options, m_colors})
        bar->setPicture(picture);

    m_room = room.toolbar;
    m_frames = barFrames({.room = room,
                          .selection = m_state.pictureFrame(),
                          .sizes = {m_toolbar->preferredSize(), m_options->preferredSize(), m_colors->preferredSize(),
                                    m_colorPicker->isHidden() ? Size() : sizeOf(m_colorPicker->size())},
                          .toolbarOrigin = m_toolbarOrigin});
    const double aside = isAside() ? -2 * m_canvas->width() : 0;
    m_canvas->setChildFrame(m_toolbar, m_frames.toolbar.offsetBy(aside, 0));
    m_canvas->setChildFrame(m_options, m_frames.options.offsetBy(aside, 0));
    m_canvas->setChildFrame(m_colors, m_frames.colors.offsetBy(aside, 0));
    m_canvas->setChildFrame(m_colorPicker, m_frames.colorPicker.offsetBy(aside, 0));
}

}
