#include "Glass/ToolbarColorPaletteView.h"

#include "Glass/ColorSafety.h"
#include "Glass/ColorSwatchButton.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassIconButton.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Glass/ToolbarColorSwatch.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QHBoxLayout>
#include <QPainter>

#include <cmath>

namespace duzedi {

namespace {

const RuzidizoGlassTheme &paletteTheme()
{
    return RuzidizoGlassThemeResolver::theme(ColorScheme::light);
}

class Separator : public QWidget {
public:
    explicit Separator(QWidget *parent)
        : QWidget(parent)
    {
        setFixedSize(1, 20);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter(this).fillRect(rect(), withOpacity(glassTheme(*this).primaryText, 0.1));
    }
};

}

ToolbarColorPaletteView::ToolbarColorPaletteView(std::function<void(const QColor &)> onSelect,
                                                 std::function<void()> onOpenColorEditor, QWidget *parent)
    : GlassContainer(glassPanelStyle(glassPill(paletteTheme(), 14, true)), parent)
    , m_onSelect(std::move(onSelect))
    , m_onOpenColorEditor(std::move(onOpenColorEditor))
    , m_row(new QHBoxLayout(this))
{
    fixGlassTheme(*this, paletteTheme());
    m_row->setContentsMargins(9, 4, 9, 4); // the swatches bring three points of their own
    m_row->setSpacing(2);
    m_row->setSizeConstraint(QLayout::SetFixedSize);
}

void ToolbarColorPaletteView::setColors(const Colors &colors)
{
    while (QLayoutItem *item = m_row->takeAt(0)) {
        if (QWidget *widget = item->widget()) {
            widget->hide();
            widget->deleteLater(); // it may be the one that was just pressed
        }
        delete item;
    }
    addGroup(colors.fixed, colors.selected);
    if (!colors.recent.empty()) {
        m_row->addSpacing(3);
        m_row->addWidget(new Separator(this));
        m_row->addSpacing(3);
        addGroup(colors.recent, colors.selected);
    }
    if (m_onOpenColorEditor)
        addEditorButton();
}

bool ToolbarColorPaletteView::isSame(const QColor &a, const QColor &b)
{
    constexpr double tolerance = 0.01;
    const RGBAComponents x = safeRGBAComponents(a);
    const RGBAComponents y = safeRGBAComponents(b);
    return std::abs(x.red - y.red) < tolerance && std::abs(x.green - y.green) < tolerance
        && std::abs(x.blue - y.blue) < tolerance && std::abs(x.alpha - y.alpha) < tolerance;
}

void ToolbarColorPaletteView::addGroup(const std::vector<QColor> &colors, const QColor &selected)
{
    for (const QColor &color : colors) {
        auto *button = new ColorSwatchButton(color, this);
        button->setChecked(isSame(color, selected));
        connect(button, &QAbstractButton::clicked, this, [this, color] { m_onSelect(color); });
        m_row->addWidget(button);
    }
}

void ToolbarColorPaletteView::addEditorButton()
{
    const auto glyph = [](QPainter &painter, const QRectF &rect, const QColor &) {
        const QPointF half(14, 14);
        paintMulticolorPickerIcon(painter, QRectF(rect.center() - half, rect.center() + half));
    };
    auto *button = new GlassIconButton(glyph, L10nKey::backgroundPanelSolidColorTitle, this);
    connect(button, &QAbstractButton::clicked, this, [this] { m_onOpenColorEditor(); });
    m_row->addSpacing(3);
    m_row->addWidget(button);
}

}
