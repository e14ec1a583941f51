#include "Recording/GIFAnnotationTools.h"

#include "Geometry/UpwardSpace.h"
#include "Glass/GlassIconButton.h"
#include "Glass/ToolbarColorPaletteView.h"
#include "Glass/ToolbarColorSwatch.h"
#include "Overlays/OverlayControlPanel.h"
#include "Screen/ScreenSpace.h"

#include <QHBoxLayout>

namespace duzedi {

namespace {

constexpr int tileSize = 28;

struct ToolLook {
    GIFPrototypeTool tool;
    const char *symbol;
    L10nKey title;
};
constexpr ToolLook toolLooks[] = {{GIFPrototypeTool::arrow, "arrow.up.right", L10nKey::toolArrow},
                                  {GIFPrototypeTool::rectangle, "rectangle", L10nKey::toolRectangle},
                                  {GIFPrototypeTool::ellipse, "circle", L10nKey::toolEllipse},
                                  {GIFPrototypeTool::line, "line.diagonal", L10nKey::toolLine},
                                  {GIFPrototypeTool::brush, "pencil.tip", L10nKey::toolBrush},
                                  {GIFPrototypeTool::highlighter, "highlighter", L10nKey::toolHighlighter},
                                  {GIFPrototypeTool::redaction, "square.grid.3x3.fill", L10nKey::toolRedaction},
                                  {GIFPrototypeTool::text, "textformat", L10nKey::toolText},
                                  {GIFPrototypeTool::number, "1.circle", L10nKey::toolNumber}};

}

GIFAnnotationTools::GIFAnnotationTools(const Rect &region, GIFAnnotationPrototypeSession &session)
    : m_region(region)
    , m_session(session)
{
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(6);
    for (const ToolLook &look : toolLooks) {
        auto *button = new GlassIconButton(QString::fromLatin1(look.symbol), look.title);
        button->setCheckable(true);
        m_tools.emplace_back(look.tool, add(button, [this, tool = look.tool] { m_session.toggleTool(tool); }));
    }
    const auto currentColor = [this](QPainter &painter, const QRectF &rect, const QColor &) {
        paintToolbarCurrentStyleIcon(painter, rect, m_session.selectedColor());
    };
    m_style = add(new GlassIconButton(currentColor, L10nKey::toolbarStyle), [this] { toggleColors(); });
    m_style->setCheckable(true);
    m_undo = add(new GlassIconButton(QStringLiteral("arrow.uturn.backward"), L10nKey::toolbarUndo),
                 [this] { m_session.undo(); });
    m_redo = add(new GlassIconButton(QStringLiteral("arrow.uturn.forward"), L10nKey::toolbarRedo),
                 [this] { m_session.redo(); });
    connect(&session, &GIFAnnotationPrototypeSession::annotationsChanged, this, &GIFAnnotationTools::showState);
    connect(&session, &GIFAnnotationPrototypeSession::toolChanged, this, &GIFAnnotationTools::showState);
    showState();
}

GIFAnnotationTools::~GIFAnnotationTools() = default;

GlassIconButton *GIFAnnotationTools::add(GlassIconButton *button, std::function<void()> action)
{
    button->setTileSize(tileSize);
    button->setSymbolSize(15);
    connect(button, &QAbstractButton::clicked, this, std::move(action));
    layout()->addWidget(button);
    return button;
}

void GIFAnnotationTools::showState()
{
    for (const auto &[tool, button] : m_tools)
        button->setChecked(m_session.isAnnotationModeLocked() && tool == m_session.selectedTool());
    m_style->setChecked(m_colors != nullptr);
    m_style->update();
    m_undo->setEnabled(m_session.canUndo());
    m_redo->setEnabled(m_session.canRedo());
}

/// On the side of the bar that is away from the region, where somebody draws.
void GIFAnnotationTools::toggleColors()
{
    if (m_colors) {
        m_colors.reset();
        showState();
        return;
    }
    m_colors = std::make_unique<OverlayControlPanel>(14);
    auto *palette = new ToolbarColorPaletteView(
        [this](const QColor &color) {
            m_session.setSelectedColor(color);
            m_colors.release()->deleteLater(); // its button is still at work
            showState();
        },
        {});
    const auto &fixed = AnnotationColorPalette::fixedColors;
    palette->setColors({.fixed = {fixed.begin(), fixed.end()}, .recent = {}, .selected = m_session.selectedColor()});
    auto *row = new QHBoxLayout(m_colors.get());
    row->setContentsMargins(0, 0, 0, 0); // it has a ground of its own, which is light
    row->addWidget(palette);

    constexpr double gap = 6;
    const ScreenSpace space = ScreenSpace::current();
    const Rect bar = space.fromQt(QRectF(window()->mapToGlobal(QPoint()), window()->size()));
    const Rect button = space.fromQt(QRectF(m_style->mapToGlobal(QPoint()), m_style->size()));
    const Size size = sizeOf(m_colors->panelSizeHint());
    const ScreenInfo *screen = space.screenFor(bar);
    const Rect bounds = screen ? screen->visibleFrame : bar;
    const double below = bar.minY() - gap - size.height;
    const double above = bar.maxY() + gap;
    const bool isBelow = m_region.midY() > bar.midY() ? below >= bounds.minY() : above + size.height > bounds.maxY();
    const Rect frame{button.midX() - size.width / 2, isBelow ? below : above, size.width, size.height};
    m_colors->place(frame.movedInside(bounds));
    m_colors->show();
    showState();
}

}
