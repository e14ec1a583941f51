#include "Editor/Toolbars/ScreenshotToolbarView.h"

#include "Editor/Toolbars/ScreenshotToolbarDragRegionLayout.h"
#include "Editor/Toolbars/ScreenshotToolbarDragRegionView.h"
#include "Editor/Toolbars/ToolbarGlyphs.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/ToolbarColorSwatch.h"

#include <array>

namespace duzedi {

namespace {

constexpr int buttonSpacing = 6;
constexpr int dividerHeight = 24;
constexpr double dragBand = 7;

struct ToolLook {
    AnnotationTool tool;
    const char *symbol; // null for one that is drawn
    L10nKey title;
};

constexpr ToolLook toolLooks[] = {{AnnotationTool::shape, "rectangle", L10nKey::toolShape},
                                  {AnnotationTool::arrow, "arrow.up.right", L10nKey::toolArrow},
                                  {AnnotationTool::line, "line.diagonal", L10nKey::toolLine},
                                  {AnnotationTool::redaction, nullptr, L10nKey::toolRedaction},
                                  {AnnotationTool::brush, "pencil.tip", L10nKey::toolBrush},
                                  {AnnotationTool::highlighter, "highlighter", L10nKey::toolHighlighter},
                                  {AnnotationTool::text, nullptr, L10nKey::toolText},
                                  {AnnotationTool::number, "1.circle", L10nKey::toolNumber}};

GlassIconButton::Glyph drawnGlyph(AnnotationTool tool)
{
    return tool == AnnotationTool::text ? ToolbarGlyphs::textTool() : ToolbarGlyphs::redaction(RedactionMode::blur);
}

}

ScreenshotToolbarView::ScreenshotToolbarView(ScreenshotToolbarImplementation implementation, QWidget *parent)
    : EditorToolbar(implementation, buttonSpacing, parent)
{
    addTools();
    addGroupDivider();
    addStyleButton();
    addGroupDivider();
    m_undoButton = addAction(&ScreenshotToolbarView::onUndo, "arrow.uturn.backward", L10nKey::toolbarUndo);
    m_backgroundButton =
        addAction(&ScreenshotToolbarView::onToggleBackground, "photo.stack", L10nKey::toolbarBackground);
    m_liveTextButton =
        addAction(&ScreenshotToolbarView::onToggleLiveText, "text.viewfinder", L10nKey::toolbarClassicOCRFallback);
    m_translateButton = addAction(&ScreenshotToolbarView::onTranslate, "translate", L10nKey::toolbarTranslate);
    addAction(&ScreenshotToolbarView::onCancel, "xmark", L10nKey::toolbarCancel);
    addGroupDivider();
    addAction(&ScreenshotToolbarView::onPin, "pin.fill", L10nKey::toolbarPin);
    addAction(&ScreenshotToolbarView::onSave, "square.and.arrow.down", L10nKey::toolbarSave);
    addAction(&ScreenshotToolbarView::onCopy, "doc.on.doc", L10nKey::toolbarCopy);
    addDragRegions();
    showState({});
}

void ScreenshotToolbarView::showState(const EditorToolbarState &state)
{
    for (const auto &[tool, button] : m_tools)
        button->setChecked(state.selectedTool == tool);
    if (m_currentColor != state.style.color) {
        m_currentColor = state.style.color;
        m_styleButton->update();
    }
    for (const auto &[callback, button] : m_actions)
        button->setHidden(!(this->*callback));
    m_undoButton->setEnabled(state.canUndo);
    m_translateButton->setEnabled(state.canTranslate);
    m_backgroundButton->setChecked(state.isBackgroundSelected);
    m_liveTextButton->setChecked(state.isTextRecognitionSelected);
    arrange();
}

void ScreenshotToolbarView::addTools()
{
    for (const ToolLook &look : toolLooks) {
        GlassIconButton *button = look.symbol ? addButton(QString::fromLatin1(look.symbol), look.title)
                                              : addButton(drawnGlyph(look.tool), look.title);
        connect(button, &QAbstractButton::clicked, this, [this, tool = look.tool] { report(onSelectTool, tool); });
        m_tools.emplace_back(look.tool, button);
    }
}

void ScreenshotToolbarView::addStyleButton()
{
    const auto glyph = [this](QPainter &painter, const QRectF &rect, const QColor &) {
        paintToolbarCurrentStyleIcon(painter, rect, m_currentColor);
    };
    m_styleButton = addButton(glyph, L10nKey::toolbarStyle);
    connect(m_styleButton, &QAbstractButton::clicked, this, [this] { report(onToggleStylePanel); });
}

GlassIconButton *ScreenshotToolbarView::addAction(Callback callback, const char *symbol, L10nKey title)
{
    GlassIconButton *button = addButton(QString::fromLatin1(symbol), title);
    connect(button, &QAbstractButton::clicked, this, [this, callback] { report(this->*callback); });
    m_actions.emplace_back(callback, button);
    return button;
}

void ScreenshotToolbarView::addGroupDivider()
{
    if (metrics().dividesTools)
        addDivider(dividerHeight);
}

void ScreenshotToolbarView::addDragRegions()
{
    for (ScreenshotToolbarDragRegionView *&region : m_dragRegions) {
        region = new ScreenshotToolbarDragRegionView(this);
        region->onDragBegan = [this](Point pointer) { report(onDragBegan, pointer); };
        region->onDragChanged = [this](Point pointer) { report(onDragChanged, pointer); };
        region->onDragEnded = [this] { report(onDragEnded); };
    }
}

void ScreenshotToolbarView::resizeEvent(QResizeEvent *event)
{
    EditorToolbar::resizeEvent(event);
    const Rect bounds = Rect::at({}, sizeOf(size()));
    const auto [top, bottom, left, right] = ScreenshotToolbarDragRegionLayout::frames(bounds, dragBand);
    const UpwardSpace space{bounds.height};
    const std::array frames{top, bottom, left, right};
    for (size_t i = 0; i < frames.size(); ++i)
        m_dragRegions[i]->setGeometry(space.down(frames[i]).toRect());
}

}
