#pragma once

#include "Editor/Toolbars/EditorToolbar.h"
#include "Editor/Toolbars/EditorToolbarState.h"

#include <array>
#include <functional>

namespace duzedi {

class ScreenshotToolbarDragRegionView;

/// The editor's primary toolbar: its tools, and what can be done with the picture.
/// It shows a button only while somebody takes its reports. Dragging its edges reports where the pointer is,
/// in the global space.
class ScreenshotToolbarView : public EditorToolbar {
    Q_OBJECT

public:
    ScreenshotToolbarView(ScreenshotToolbarImplementation implementation, QWidget *parent);

    std::function<void(AnnotationTool)> onSelectTool;
    std::function<void()> onToggleStylePanel;
    std::function<void()> onUndo;
    std::function<void()> onToggleBackground;
    std::function<void()> onToggleLiveText;
    std::function<void()> onTranslate;
    std::function<void()> onCancel;
    std::function<void()> onPin;
    std::function<void()> onSave;
    std::function<void()> onCopy;

    std::function<void(Point)> onDragBegan;
    std::function<void(Point)> onDragChanged;
    std::function<void()> onDragEnded;

    void showState(const EditorToolbarState &state);

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    using Callback = std::function<void()> ScreenshotToolbarView::*;

    void addTools();
    void addStyleButton();
    GlassIconButton *addAction(Callback callback, const char *symbol, L10nKey title);
    void addGroupDivider();
    void addDragRegions();

    std::vector<std::pair<AnnotationTool, GlassIconButton *>> m_tools;
    std::vector<std::pair<Callback, GlassIconButton *>> m_actions;
    GlassIconButton *m_styleButton = nullptr;
    GlassIconButton *m_undoButton = nullptr;
    GlassIconButton *m_backgroundButton = nullptr;
    GlassIconButton *m_liveTextButton = nullptr;
    GlassIconButton *m_translateButton = nullptr;
    std::array<ScreenshotToolbarDragRegionView *, 4> m_dragRegions{};
    QColor m_currentColor;
};

}
