#include "Menu/VisualMemoryQuickRow.h"

#include "Glass/ColorSafety.h"
#include "Glass/GlassAppearance.h"
#include "Glass/GlassFont.h"
#include "Glass/GlassLabel.h"
#include "Glass/GlassShape.h"
#include "Glass/SymbolImageResolver.h"
#include "Library/ItemDescription.h"
#include "Library/ItemTitle.h"
#include "Library/VisualMemoryImages.h"
#include "Menu/MainMenuButton.h"
#include "Menu/MainMenuPanelLinePalette.h"
#include "Menu/VisualMemoryQuickThumbnail.h"
#include "Shell/Texts/LocalizationStore.h"
#include "Shell/Texts/RelativeTime.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QPainter>
#include <QTimer>

#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr QSize thumbnailSize(54, 42);
constexpr int horizontalPadding = 8;
constexpr int spacing = 10;
constexpr int buttonSize = 22; // with icons of 15 and 7 between them
constexpr double lineSpacing = 3;
constexpr int shownCharacters = 180; // in the tooltip
constexpr auto copyFeedback = 900ms;

struct Line {
    QString text;
    QFont font;
    QColor color;
};

}

VisualMemoryQuickRow::VisualMemoryQuickRow(const VisualMemoryItem &item, Actions actions, VisualMemoryImages &images)
    : m_item(item)
    , m_actions(std::move(actions))
{
    setAttribute(Qt::WA_Hover);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    setToolTip(itemToolTip(m_item, shownCharacters));

    connect(addButton(L10nKey::alertCopy,
                      [this] { return m_didCopy ? QStringLiteral("checkmark") : QStringLiteral("doc.on.doc"); }),
            &QAbstractButton::clicked, this, &VisualMemoryQuickRow::copy);
    connect(addButton(L10nKey::menuVisualMemoryFilterFavorite,
                      [this] { return m_item.isFavorite ? QStringLiteral("star.fill") : QStringLiteral("star"); }),
            &QAbstractButton::clicked, this, [this] { m_actions.favorite(m_item); });
    connect(addButton(L10nKey::menuVisualMemoryFilterPinned,
                      [this] { return m_item.isPinned ? QStringLiteral("pin.fill") : QStringLiteral("pin"); }),
            &QAbstractButton::clicked, this, [this] { m_actions.pin(m_item); });

    images.request(m_item, thumbnailSize * devicePixelRatioF(), this, [this](const QImage &image) {
        m_image = image;
        update();
    });
}

MainMenuButton *VisualMemoryQuickRow::addButton(L10nKey title, std::function<QString()> symbol)
{
    auto *button = new MainMenuButton(
        text(title),
        [this, symbol = std::move(symbol)](QPainter &painter, const MainMenuButton &self) {
            if (showsButtons())
                SymbolImageResolver::paint(painter, self.rect(), symbol(), SymbolImageResolver::sizeForFont(11.5),
                                           withOpacity(glassTheme(self).secondaryText, self.isDown() ? 0.6 : 1));
        },
        this);
    m_buttons += button;
    return button;
}

void VisualMemoryQuickRow::setItem(const VisualMemoryItem &item)
{
    m_item = item;
    setToolTip(itemToolTip(m_item, shownCharacters));
    update();
}

QSize VisualMemoryQuickRow::sizeHint() const
{
    const double text = QFontMetricsF(glassFont(12)).height() + 2 * QFontMetricsF(glassFont(10)).height();
    return {200, qCeil(qMax<double>(thumbnailSize.height(), text + 2 * lineSpacing)) + 8};
}

QRect VisualMemoryQuickRow::thumbnailRect() const
{
    return {QPoint(horizontalPadding, (height() - thumbnailSize.height()) / 2), thumbnailSize};
}

/// The buttons keep their place while they can't be seen.
void VisualMemoryQuickRow::resizeEvent(QResizeEvent *)
{
    int right = width() - horizontalPadding + (buttonSize - 15) / 2;
    for (auto button = m_buttons.rbegin(); button != m_buttons.rend(); ++button) {
        right -= buttonSize;
        (*button)->setGeometry(right, (height() - buttonSize) / 2, buttonSize, buttonSize);
    }
}

bool VisualMemoryQuickRow::showsButtons() const
{
    return m_didCopy || underMouse()
        || std::any_of(m_buttons.begin(), m_buttons.end(), [](const auto *button) { return button->hasFocus(); });
}

void VisualMemoryQuickRow::paintEvent(QPaintEvent *)
{
    const auto &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    if (underMouse())
        painter.fillPath(glassRoundedRect(rect(), 9), withOpacity(palette().color(QPalette::Highlight), 0.14));
    painter.drawPixmap(thumbnailRect().topLeft(), thumbnailPicture());

    const Line lines[] = {
        {itemTitle(m_item), glassFont(12, QFont::DemiBold), withOpacity(theme.primaryText, 0.94)},
        {metadataText(), glassFont(10, QFont::Medium), theme.secondaryText},
        {tagsLine(m_item.visibleTags().mid(0, 3)), glassFont(10, QFont::Medium),
         withOpacity(menuAccentColor(*this), 0.9)},
    };
    double textHeight = 2 * lineSpacing;
    for (const Line &line : lines)
        textHeight += QFontMetricsF(line.font).height();
    const double left = thumbnailRect().right() + 1 + spacing;
    const double width = m_buttons.first()->x() - spacing / 2.0 - left;
    double top = (height() - textHeight) / 2;
    for (const Line &line : lines) {
        const QFontMetricsF metrics(line.font);
        painter.setFont(line.font);
        painter.setPen(line.color);
        const QString oneLine = line.text.simplified();
        painter.drawText(QPointF(left, top + metrics.ascent()), metrics.elidedText(oneLine, Qt::ElideRight, width));
        top += metrics.height() + lineSpacing;
    }
}

/// Also what is seen of the item while it is dragged.
QPixmap VisualMemoryQuickRow::thumbnailPicture() const
{
    QPixmap picture(thumbnailSize * devicePixelRatioF());
    picture.setDevicePixelRatio(devicePixelRatioF());
    picture.fill(Qt::transparent);
    const QRectF rect(QPointF(), thumbnailSize);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setClipPath(glassRoundedRect(rect, 7));
    VisualMemoryQuickThumbnail{m_item}.paint(painter, rect, m_image, *this);
    painter.setClipping(false);
    painter.strokePath(glassRoundedRect(rect.adjusted(0.5, 0.5, -0.5, -0.5), 6.5),
                       QPen(MainMenuPanelLinePalette::borderLineColor(glassTheme(*this).colorScheme), 1));
    return picture;
}

void VisualMemoryQuickRow::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        m_pressedAt = event->position().toPoint();
}

void VisualMemoryQuickRow::mouseMoveEvent(QMouseEvent *event)
{
    if (!(event->buttons() & Qt::LeftButton) || !m_pressedAt
        || (event->position().toPoint() - *m_pressedAt).manhattanLength() < QApplication::startDragDistance())
        return;
    m_pressedAt.reset();
    const auto drag = m_actions.drag;
    drag(VisualMemoryItem(m_item), thumbnailPicture());
}

void VisualMemoryQuickRow::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    if (event->position().x() > thumbnailRect().right() + spacing / 2)
        copy();
    else if (m_item.kind != ExportKind::clipboardText)
        m_actions.open(m_item);
}

void VisualMemoryQuickRow::contextMenuEvent(QContextMenuEvent *event)
{
    popUpItemMenu(m_item, {m_actions.annotate, m_actions.remove}, event->globalPos(), *window());
}

void VisualMemoryQuickRow::copy()
{
    if (!m_actions.copy(m_item))
        return;
    m_didCopy = true;
    update();
    QTimer::singleShot(copyFeedback, this, [this] {
        m_didCopy = false;
        update();
    });
}

QString VisualMemoryQuickRow::metadataText() const
{
    return relativeTime(m_item.createdAt, Date::now(), LocalizationStore::shared().resolvedAppLanguage())
        + QStringLiteral(" · ") + m_item.sourceApp.value_or(text(L10nKey::windowPickerUnknownApp));
}

}
