#include "LibraryWindow/CardBand.h"

#include "Glass/ColorSafety.h"
#include "Glass/ControlTitle.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"
#include "Glass/RuzidizoGlassThemeResolver.h"
#include "Glass/SymbolImageResolver.h"
#include "Library/ItemTitle.h"
#include "LibraryWindow/GridCard.h"
#include "LibraryWindow/HoverTagStrip.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QAbstractButton>
#include <QLocale>
#include <QPainter>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int padding = 12;
constexpr int buttonSize = 28;
constexpr int buttonSpacing = 6;
constexpr int spacing = 8;
constexpr int shownTags = 5;
/// Low cards give it more than their half, so that nothing of it is cut.
constexpr int lowestBand = padding + buttonSize + 4 + spacing + HoverTagStrip::height + padding;

/// The band is dark in the light theme and light in the dark one.
struct BandColors {
    QColor title;
    QColor details;
    QColor buttonFill;
    QColor pressedButtonFill;
    QColor buttonStroke;

    static BandColors of(const RuzidizoGlassTheme &theme)
    {
        if (!theme.isDark())
            return {clearWhite(0.94), clearWhite(0.72), clearWhite(0.12), clearWhite(0.2), clearWhite(0.2)};
        const RuzidizoGlassTheme &light = RuzidizoGlassThemeResolver::theme(ColorScheme::light);
        return {light.primaryText, light.secondaryText, clearBlack(0.06), clearBlack(0.12), clearBlack(0.1)};
    }
};

class BandButton : public QAbstractButton {
public:
    BandButton(std::function<QString()> symbol, CardBand &band)
        : QAbstractButton(&band)
        , m_symbol(std::move(symbol))
        , m_band(band)
    {
        resize(buttonSize, buttonSize);
        setFocusPolicy(Qt::NoFocus);
        setAttribute(Qt::WA_Hover);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        const BandColors colors = BandColors::of(glassTheme(*this));
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setOpacity(m_band.opacity() * (isDown() ? 0.78 : 1));
        const QPainterPath shape = glassRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), 8);
        painter.fillPath(shape, isDown() || underMouse() ? colors.pressedButtonFill : colors.buttonFill);
        painter.strokePath(shape, QPen(colors.buttonStroke, 1));
        SymbolImageResolver::paint(painter, rect(), m_symbol(), SymbolImageResolver::sizeForFont(11), colors.title);
    }

private:
    std::function<QString()> m_symbol;
    CardBand &m_band;
};

QString metadataText(const VisualMemoryItem &item)
{
    return item.sourceApp.value_or(text(L10nKey::windowPickerUnknownApp)) + QStringLiteral(" · ")
        + QLocale().toString(item.createdAt.toDateTime().time(), QLocale::ShortFormat);
}

}

CardBand::CardBand(Actions actions, QWidget *parent)
    : QWidget(parent)
{
    addButton(
        L10nKey::visualMemoryCollectionFavorites,
        [this] { return m_item.isFavorite ? QStringLiteral("star.fill") : QStringLiteral("star"); },
        std::move(actions.favorite));
    addButton(
        L10nKey::visualMemoryCollectionPinned,
        [this] { return m_item.isPinned ? QStringLiteral("pin.fill") : QStringLiteral("pin"); },
        std::move(actions.pin));
    addButton(
        L10nKey::visualMemoryOpenSourceFile, [] { return QStringLiteral("arrow.up.right.square"); },
        std::move(actions.open));

    m_fade.setStartValue(0.0);
    m_fade.setEndValue(1.0);
    m_fade.setDuration(140);
    m_fade.setEasingCurve(QEasingCurve::OutQuad);
    connect(&m_fade, &QVariantAnimation::valueChanged, this, [this] { update(); });
    connect(&m_fade, &QVariantAnimation::finished, this, [this] { setVisible(opacity() > 0); });
    hide();
}

void CardBand::addButton(L10nKey title, std::function<QString()> symbol,
                         std::function<void(const VisualMemoryItem &)> action)
{
    auto *button = new BandButton(std::move(symbol), *this);
    setControlTitle(button, title);
    connect(button, &QAbstractButton::clicked, this, [this, action = std::move(action)] {
        const VisualMemoryItem item = m_item; // the action may bring up another one
        action(item);
    });
    m_buttons += button;
}

void CardBand::showFor(const VisualMemoryItem &item, const QRect &card)
{
    const bool isOther = item.id != m_item.id;
    m_item = item;
    m_card = card;
    const int height = std::max(card.height() / 2, std::min(card.height(), lowestBand));
    setGeometry(card.left(), card.bottom() + 1 - height, card.width(), height);
    if (isOther)
        m_fade.stop();
    if (isOther || !isVisible() || m_fade.direction() == QAbstractAnimation::Backward) {
        m_fade.setDirection(QAbstractAnimation::Forward);
        m_fade.start();
    }
    show();
    update();
}

void CardBand::fadeAway()
{
    if (!isVisible() || m_fade.direction() == QAbstractAnimation::Backward)
        return;
    m_fade.setDirection(QAbstractAnimation::Backward);
    m_fade.start();
}

void CardBand::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    const BandColors colors = BandColors::of(theme);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(opacity());
    // The card's own lower corners
    const QRectF card = QRectF(m_card).translated(-pos());
    painter.fillPath(glassRoundedRect(card, VisualMemoryGridCard::cornerRadius), theme.hoverOverlayFill);

    const QRectF inside = QRectF(rect()).adjusted(padding, padding, -padding, -padding);
    const double textWidth = m_buttons.first()->x() - spacing - inside.left();
    double top = inside.top();
    const auto paintLine = [&](const QString &line, const QFont &font, const QColor &color) {
        const QFontMetricsF metrics(font, this);
        painter.setFont(font);
        painter.setPen(color);
        painter.drawText(QPointF(inside.left(), top + metrics.ascent()),
                         metrics.elidedText(line.simplified(), Qt::ElideRight, textWidth));
        top += metrics.height();
    };
    paintLine(itemTitle(m_item), glassFont(12.5, QFont::DemiBold), colors.title);
    top += 1;
    paintLine(metadataText(m_item), glassFont(10.5, QFont::Medium), colors.details);
    top = std::max(top, inside.top() + buttonSize) + spacing;
    HoverTagStrip::paint(painter, {inside.left(), top, inside.width(), HoverTagStrip::height},
                         m_item.visibleTags().mid(0, shownTags), RuzidizoGlassThemeResolver::theme(ColorScheme::light));
}

void CardBand::resizeEvent(QResizeEvent *)
{
    int right = width() - padding;
    for (auto button = m_buttons.rbegin(); button != m_buttons.rend(); ++button) {
        (*button)->move(right - buttonSize, padding);
        right -= buttonSize + buttonSpacing;
    }
}

}
