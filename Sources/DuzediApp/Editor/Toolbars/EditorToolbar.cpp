#include "Editor/Toolbars/EditorToolbar.h"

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
    void paintEvent(QPaintEvent *) override { QPainter(this).fillRect(rect(), QColor(0, 0, 0, 30)); }
};

/// Its owner alone says whether it is chosen; a click changes nothing by itself.
class ToolbarButton : public GlassIconButton {
public:
    template <typename Icon>
    ToolbarButton(Icon icon, const QString &toolTip, QWidget *parent)
        : GlassIconButton(std::move(icon), toolTip, parent)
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

}

EditorToolbar::EditorToolbar(ScreenshotToolbarImplementation implementation, int spacing, QWidget *parent)
    : GlassContainer(glassPanelStyle(glassPill(toolbarTheme(), 14, true)), parent)
    , m_metrics(ToolbarMetrics::of(implementation))
    , m_row(new QHBoxLayout(this))
{
    fixGlassTheme(*this, toolbarTheme());
    setFocusPolicy(Qt::NoFocus);
    setAttribute(Qt::WA_NoMousePropagation);
    setCursor(Qt::ArrowCursor);
    m_row->setContentsMargins(12, 7, 12, 7);
    m_row->setSpacing(spacing);
    m_row->setSizeConstraint(QLayout::SetNoConstraint);
}

Size EditorToolbar::preferredSize() const
{
    if (isHidden())
        return {};
    const QSize size = m_row->sizeHint();
    return {static_cast<double>(size.width()), static_cast<double>(size.height())};
}

void EditorToolbar::add(QWidget *control)
{
    control->setFocusPolicy(Qt::NoFocus);
    m_row->addWidget(control);
    m_controls.push_back(control);
}

GlassIconButton *EditorToolbar::addButton(const QString &symbol, const QString &toolTip)
{
    return dressed(new ToolbarButton(symbol, toolTip, this));
}

GlassIconButton *EditorToolbar::addButton(GlassIconButton::Glyph glyph, const QString &toolTip)
{
    return dressed(new ToolbarButton(std::move(glyph), toolTip, this));
}

GlassIconButton *EditorToolbar::dressed(GlassIconButton *button)
{
    button->setLook(m_metrics.buttonLook);
    button->setTileSize(m_metrics.buttonSize);
    button->setSymbolSize(m_metrics.symbolSize);
    add(button);
    return button;
}

void EditorToolbar::addDivider(int height)
{
    add(new Divider(height, this));
}

void EditorToolbar::arrange()
{
    m_row->activate();
}

}
