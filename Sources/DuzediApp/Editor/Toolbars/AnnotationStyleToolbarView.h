#pragma once

#include "Editor/Toolbars/EditorToolbarState.h"
#include "Editor/Toolbars/ScreenshotToolbarImplementation.h"
#include "Geometry/Rect.h"
#include "Glass/ToolbarColorPaletteView.h"

namespace duzedi {

/// The colours for annotations: fixed and recent ones, and the way to the colour picker. Hidden at first.
class AnnotationStyleToolbarView : public ToolbarColorPaletteView {
    Q_OBJECT

public:
    AnnotationStyleToolbarView(ScreenshotToolbarImplementation implementation, QWidget *parent);

    std::function<void(const QColor &)> onSelectColor;
    std::function<void()> onOpenColorEditor;

    /// What the colours need now; empty while the bar is hidden.
    [[nodiscard]] Size preferredSize() const;
    void showState(const EditorToolbarState &state);
};

}
