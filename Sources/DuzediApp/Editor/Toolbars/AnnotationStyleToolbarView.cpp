#include "Editor/Toolbars/AnnotationStyleToolbarView.h"

#include "Editor/Model/AnnotationColorPalette.h"

#include <QLayout>

namespace duzedi {

AnnotationStyleToolbarView::AnnotationStyleToolbarView(ScreenshotToolbarImplementation, QWidget *parent)
    : ToolbarColorPaletteView(
        [this](const QColor &color) {
            if (onSelectColor)
                onSelectColor(color);
        },
        [this] {
            if (onOpenColorEditor)
                onOpenColorEditor();
        },
        parent)
{
    setAttribute(Qt::WA_NoMousePropagation);
    setCursor(Qt::ArrowCursor);
    layout()->setSizeConstraint(QLayout::SetNoConstraint); // the canvas gives it its frame
    hide();
    showState({});
}

Size AnnotationStyleToolbarView::preferredSize() const
{
    if (isHidden())
        return {};
    const QSize size = layout()->sizeHint();
    return {static_cast<double>(size.width()), static_cast<double>(size.height())};
}

void AnnotationStyleToolbarView::showState(const EditorToolbarState &state)
{
    const auto &fixed = AnnotationColorPalette::fixedColors;
    setColors({{fixed.begin(), fixed.end()}, state.recentColors, state.style.color});
    layout()->activate();
}

}
