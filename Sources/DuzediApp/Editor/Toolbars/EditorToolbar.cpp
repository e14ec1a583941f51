#include "Editor/Toolbars/EditorToolbar.h"

#include "Editor/Toolbars/ToolbarToolTip.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/GlassAppearance.h"
#include "Glass/RuzidizoGlassThemeResolver.h"

#include <QHBoxLayout>
#include <QPainter>

namespace duzedi {

namespace {

class Divider : public QWidget {
public:
    Divider(int height, QWidget *parent)
        : QWidget(parent)
    {
        setFixedSize(1, height);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter(this).fillRect(width() / 2, 0, 1, height(), QColor(0, 0, 0, 30));
    }
};

/// Its owner alone says whether it is chosen; a click changes nothing by itself.
class ToolbarButton : public GlassIconButton {
public:
    template <typename Icon>
    ToolbarButton(Icon icon, L10nKey title, QWidget *parent)
        : GlassIconButton(std::move(icon), title, parent)
    {
        setCheckable(true);
    }

protected:
    void nextCheckState() override { }
};

const RuzidizoGlassTheme &toolbarTheme()
{
    return RuzidizoGlassThemeResolver::theme(ColorScheme::light);
}

/// Nothing shines through, since the picture below is full of text; and the edge is seen on a white picture too.
GlassBox toolbarSurface(const RuzidizoGlassTheme &theme)
{
    GlassBox box = glassPill(theme, 14, true).box(theme);
    box.fill.setAlpha(255);
    box.stroke = QColor(0, 0, 0, 36);
    box.shadow.color = QColor(0, 0, 0, 64);
    return box;
}

}

EditorToolbar::EditorToolbar(ScreenshotToolbarImplementation implementation, int spacing, QWidget *parent)
    : GlassContainer(toolbarSurface, parent)
    , m_metrics(ToolbarMetrics::of(implementation))
    , m_row(new QHBoxLayout(this))
    , m_toolTip(new ToolbarToolTip(this))
{
    fixGlassTheme(*this, toolbarTheme());
    setFocusPolicy(Qt::NoFocus);
    setAttribute(Qt::WA_NoMousePropagation);
    setCursor(Qt::ArrowCursor);
    m_row->setContentsMargins(12, 7, 12, 7);
    m_row->setSpacing(spacing);
    m_row->setSizeConstraint(QLayout::SetNoConstraint);
    m_row->addStrut(m_metrics.buttonSize); // as high without buttons
}

Size EditorToolbar::preferredSize() const
{
    return isHidden() ? Size() : sizeOf(m_row->sizeHint());
}

void EditorToolbar::setPicture(const QRect &picture)
{
    m_toolTip->setPicture(picture);
}

void EditorToolbar::add(QWidget *control)
{
    control->setFocusPolicy(Qt::NoFocus);
    m_row->addWidget(control);
    m_controls.push_back(control);
    m_toolTip->watch(control);
}

GlassIconButton *EditorToolbar::addButton(const QString &symbol, L10nKey title)
{
    return dressed(new ToolbarButton(symbol, title, this));
}

GlassIconButton *EditorToolbar::addButton(GlassIconButton::Glyph glyph, L10nKey title)
{
    return dressed(new ToolbarButton(std::move(glyph), title, this));
}

GlassIconButton *EditorToolbar::dressed(GlassIconButton *button)
{
    button->setLook(m_metrics.buttonLook);
    button->setTileSize(m_metrics.buttonSize);
    button->setSymbolSize(m_metrics.symbolSize);
    add(button);
    return button;
}

QWidget *EditorToolbar::addDivider(int height)
{
    auto *divider = new Divider(height, this);
    add(divider);
    return divider;
}

void EditorToolbar::arrange()
{
    m_row->activate();
}

}
