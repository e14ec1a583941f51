#pragma once

#include "Editor/Toolbars/EditorToolbar.h"
#include "Editor/Toolbars/EditorToolbarState.h"

#include <functional>

namespace duzedi {

class ColorSwatchButton;

/// The colours for annotations: fixed and recent ones, and the way to the colour picker. Its owner shows and hides it.
class AnnotationStyleToolbarView : public EditorToolbar {
    Q_OBJECT

public:
    AnnotationStyleToolbarView(ScreenshotToolbarImplementation implementation, QWidget *parent);

    std::function<void(const QColor &)> onSelectColor;
    std::function<void()> onOpenColorEditor;

    void showState(const EditorToolbarState &state);

private:
    ColorSwatchButton *addSwatch(const QColor &color);

    std::vector<ColorSwatchButton *> m_fixedSwatches;
    std::vector<ColorSwatchButton *> m_recentSwatches; // for as many as there can be
    QWidget *m_divider = nullptr;
};

}
