#include "Editor/Toolbars/AnnotationStyleToolbarView.h"

#include "Annotations/AnnotationColorPalette.h"
#include "Glass/ColorSwatchButton.h"
#include "Glass/GlassTile.h"
#include "Glass/ToolbarColorPaletteView.h"
#include "Glass/ToolbarColorSwatch.h"

namespace duzedi {

namespace {

constexpr int spacing = 2; // the swatches bring three points of their own on each side
constexpr int dividerHeight = 20;
constexpr int dividerWidth = 7; // with the room that the swatches don't bring
constexpr size_t mostRecentColors = 5;

void paintColorWheel(QPainter &painter, const QRectF &rect, const QColor &)
{
    const QPointF half(14, 14);
    paintMulticolorPickerIcon(painter, QRectF(rect.center() - half, rect.center() + half));
}

}

AnnotationStyleToolbarView::AnnotationStyleToolbarView(ScreenshotToolbarImplementation implementation, QWidget *parent)
    : EditorToolbar(implementation, spacing, parent)
{
    hide();
    for (const QColor &color : AnnotationColorPalette::fixedColors)
        m_fixedSwatches.push_back(addSwatch(color));
    m_divider = addDivider(dividerHeight);
    m_divider->setFixedWidth(dividerWidth);
    for (size_t i = 0; i < mostRecentColors; ++i)
        m_recentSwatches.push_back(addSwatch({}));
    GlassIconButton *editorButton = addButton(paintColorWheel, L10nKey::toolbarMoreColors);
    connect(editorButton, &QAbstractButton::clicked, this, [this] { report(onOpenColorEditor); });
    showState({});
}

void AnnotationStyleToolbarView::showState(const EditorToolbarState &state)
{
    const std::vector<QColor> &recent = state.recentColors;
    for (size_t i = 0; i < m_recentSwatches.size(); ++i) {
        m_recentSwatches[i]->setVisible(i < recent.size());
        if (i < recent.size())
            m_recentSwatches[i]->setColor(recent[i]);
    }
    m_divider->setVisible(!recent.empty());
    for (const auto *swatches : {&m_fixedSwatches, &m_recentSwatches})
        for (ColorSwatchButton *swatch : *swatches)
            swatch->setChecked(ToolbarColorPaletteView::isSame(swatch->color(), state.style.color));
    arrange();
}

ColorSwatchButton *AnnotationStyleToolbarView::addSwatch(const QColor &color)
{
    auto *swatch = new ColorSwatchButton(color, this);
    connect(swatch, &QAbstractButton::clicked, this, [this, swatch] { report(onSelectColor, swatch->color()); });
    swatch->setOutlined(metrics().buttonLook == GlassIconButton::Look::toolbar && prefersOutlinedToolbars());
    add(swatch);
    return swatch;
}

}
