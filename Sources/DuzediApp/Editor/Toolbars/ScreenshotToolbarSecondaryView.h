#pragma once

#include "Editor/Toolbars/EditorToolbar.h"
#include "Editor/Toolbars/EditorToolbarState.h"

#include <functional>

class QLabel;
class QSlider;

namespace duzedi {

class GlassPopUpButton;

/// The options of the selected tool. Hidden while it has none.
class ScreenshotToolbarSecondaryView : public EditorToolbar {
    Q_OBJECT

public:
    ScreenshotToolbarSecondaryView(ScreenshotToolbarImplementation implementation, QWidget *parent);

    std::function<void(ShapeKind)> onSelectShapeKind;
    std::function<void(ShapeFillMode)> onSelectShapeFillMode;
    std::function<void(ArrowStyle)> onSelectArrowStyle;
    std::function<void(RedactionMode)> onSelectRedactionMode;
    std::function<void(double)> onSelectTextFontSize;
    std::function<void(double)> onSelectAnnotationStrokeWidth; // also while the slider is dragged

    void showState(const EditorToolbarState &state);

private:
    template <typename Choice>
    using Choices = std::vector<std::pair<Choice, GlassIconButton *>>;
    template <typename Choice>
    using Callback = std::function<void(Choice)> ScreenshotToolbarSecondaryView::*;

    template <typename Choice, typename Icon>
    void addChoice(Choices<Choice> &choices, Callback<Choice> callback, Choice choice, Icon icon, L10nKey title);
    /// The controls added since the last call belong to these tools.
    void keepFor(const std::vector<AnnotationTool> &tools);

    void addStrokeWidthControl();
    void addTextFontSizeControl();
    void stepTextFontSize(int steps);
    void showStrokeWidth(double width);
    void showTextFontSize(double size);

    std::vector<std::vector<AnnotationTool>> m_toolsOfControls;
    Choices<ShapeKind> m_shapeKinds;
    Choices<ShapeFillMode> m_shapeFillModes;
    Choices<ArrowStyle> m_arrowStyles;
    Choices<RedactionMode> m_redactionModes;
    QSlider *m_strokeWidthSlider = nullptr;
    QLabel *m_strokeWidthLabel = nullptr;
    GlassIconButton *m_decreaseButton = nullptr;
    GlassPopUpButton *m_fontSizeMenu = nullptr;
    GlassIconButton *m_increaseButton = nullptr;
};

}
