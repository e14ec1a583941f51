#include "Glass/GlassTagPill.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassContainerStyles.h"
#include "Glass/GlassFont.h"
#include "Glass/SymbolImageResolver.h"

#include <QAbstractButton>
#include <QPainter>

namespace duzedi {

namespace {

constexpr int spacing = 6;
constexpr int horizontalPadding = 9;
constexpr int verticalPadding = 5;
constexpr int crossSize = 10;

class Cross : public QAbstractButton {
public:
    Cross(GlassTagPill::Style style, QWidget *parent)
        : QAbstractButton(parent)
        , m_style(std::move(style))
    {
        setFocusPolicy(Qt::TabFocus);
        setCursor(Qt::PointingHandCursor);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        const QColor color = m_style(glassTheme(*this)).text;
        const bool strong = underMouse() || hasFocus();
        SymbolImageResolver::paint(painter, QRect(spacing, 0, crossSize, height()), QStringLiteral("xmark"), crossSize,
                                   strong ? color : withOpacity(color, 0.75));
    }

    void enterEvent(QEnterEvent *) override { update(); }
    void leaveEvent(QEvent *) override { update(); }

private:
    GlassTagPill::Style m_style;
};

}

GlassTagPill::Colors GlassTagPill::automatic(const RuzidizoGlassTheme &theme)
{
    return {theme.autoTagFill, theme.autoTagStroke, theme.autoTagText};
}

GlassTagPill::Colors GlassTagPill::manual(const RuzidizoGlassTheme &theme)
{
    return {theme.manualTagFill, theme.manualTagStroke, theme.manualTagText};
}

GlassTagPill::GlassTagPill(const QString &title, Style style, std::function<void()> onRemove, QWidget *parent)
    : QWidget(parent)
    , m_title(title)
    , m_style(std::move(style))
{
    setFont(glassFont(11, QFont::Medium));
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    if (onRemove) {
        auto *cross = new Cross(m_style, this);
        // The handler may delete this pill, which must not happen inside its own click.
        connect(cross, &QAbstractButton::clicked, this, std::move(onRemove), Qt::QueuedConnection);
        m_cross = cross;
    }
}

QSize GlassTagPill::sizeHint() const
{
    const int cross = m_cross ? spacing + crossSize : 0;
    return {2 * horizontalPadding + fontMetrics().horizontalAdvance(m_title) + 1 + cross,
            2 * verticalPadding + fontMetrics().height()};
}

void GlassTagPill::paintEvent(QPaintEvent *)
{
    const Colors colors = m_style(glassTheme(*this));
    QPainter painter(this);
    GlassBox{height() / 2.0, colors.fill, colors.stroke, {}}.paintSurface(painter, rect());
    const int cross = m_cross ? spacing + crossSize : 0;
    const QRect place = rect().adjusted(horizontalPadding, 0, -horizontalPadding - cross, 0);
    painter.setPen(colors.text);
    painter.drawText(place, Qt::AlignVCenter | Qt::AlignLeft | Qt::TextSingleLine,
                     fontMetrics().elidedText(m_title, Qt::ElideRight, place.width() + 1));
}

void GlassTagPill::resizeEvent(QResizeEvent *)
{
    // The cross reacts over the whole end of the pill.
    if (m_cross)
        m_cross->setGeometry(width() - horizontalPadding - crossSize - spacing, 0,
                             spacing + crossSize + horizontalPadding, height());
}

}
