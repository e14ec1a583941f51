#include "Background/Panel/DisclosureSection.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/SymbolImageResolver.h"

#include <QAbstractButton>
#include <QPainter>
#include <QVBoxLayout>

namespace duzedi {

namespace {

/// Checked while the contents are shown.
class Header : public QAbstractButton {
public:
    explicit Header(const QString &title)
    {
        setText(title);
        setCheckable(true);
        setFont(glassFont(13, QFont::DemiBold));
        setFixedHeight(24);
        setFocusPolicy(Qt::NoFocus);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        const RuzidizoGlassTheme &theme = glassTheme(*this);
        QPainter painter(this);
        constexpr double symbol = 12;
        SymbolImageResolver::paint(painter, QRectF(0, 0, symbol, height()),
                                   isChecked() ? QStringLiteral("chevron.down") : QStringLiteral("chevron.right"),
                                   symbol, theme.secondaryText);
        painter.setPen(theme.primaryText);
        painter.drawText(rect().adjusted(int(symbol) + 8, 0, 0, 0), Qt::AlignVCenter | Qt::AlignLeft, text());
    }
};

}

DisclosureSection::DisclosureSection(const QString &title, QWidget *content)
    : GlassContainer(glassControlGroupStyle(14))
{
    auto *header = new Header(title);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(12, 12, 12, 12);
    column->setSpacing(10);
    column->addWidget(header);
    column->addWidget(content);
    content->hide();
    connect(header, &QAbstractButton::toggled, content, &QWidget::setVisible);
}

}
