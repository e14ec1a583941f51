#include "LibraryWindow/MasonryGrid.h"

#include "Glass/GlassAppearance.h"
#include "Library/ItemDescription.h"
#include "Library/VisualMemoryImageMetrics.h"
#include "Library/VisualMemoryImages.h"
#include "LibraryWindow/CardBand.h"
#include "LibraryWindow/GridCard.h"
#include "LibraryWindow/OverlayScroller.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QHelpEvent>
#include <QPainter>
#include <QToolTip>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr int topMargin = 4;
constexpr int preloadMargin = 440;
constexpr int mostRequests = 4; // at a time, so that what comes into sight needn't wait for what has left it
constexpr int toolTipCharacters = 160;
/// Large enough for every card, so that another card size needs no reading.
constexpr QSize pictureBox(420, 440);

}

VisualMemoryMasonryGrid::VisualMemoryMasonryGrid(LibraryContents &contents, VisualMemoryImages &images,
                                                 const VisualMemoryImageMetrics &metrics, Actions actions)
    : m_contents(contents)
    , m_images(images)
    , m_metrics(metrics)
    , m_actions(std::move(actions))
    , m_band(new CardBand({m_actions.favorite, m_actions.pin, m_actions.open}, viewport()))
{
    setFrameShape(QFrame::NoFrame);
    setFocusPolicy(Qt::ClickFocus);
    viewport()->setAutoFillBackground(false);
    viewport()->setMouseTracking(true);
    verticalScrollBar()->setSingleStep(24);
    new OverlayScroller(*this);
    connect(&contents, &LibraryContents::shownItemsChanged, this, &VisualMemoryMasonryGrid::layOut);
    connect(&contents, &LibraryContents::searchChanged, this, [this] { verticalScrollBar()->setValue(0); });
    connect(&contents, &LibraryContents::selectionChanged, viewport(), qOverload<>(&QWidget::update));
    connect(&metrics, &VisualMemoryImageMetrics::measured, this, &VisualMemoryMasonryGrid::layOut);
}

void VisualMemoryMasonryGrid::setCardWidth(int width)
{
    m_layout.preferredColumnWidth = width;
    layOut();
}

void VisualMemoryMasonryGrid::layOut()
{
    m_layout.availableWidth = std::max(viewport()->width() - 2 * margin, 1);
    std::vector<double> ratios(static_cast<size_t>(m_contents.count()));
    for (size_t i = 0; i < ratios.size(); ++i)
        ratios[i] = m_metrics.aspectRatio(m_contents.item(static_cast<qsizetype>(i)));
    m_placements = m_layout.placements(ratios);

    const int height = topMargin + static_cast<int>(std::ceil(m_layout.contentHeight(m_placements)));
    verticalScrollBar()->setPageStep(viewport()->height());
    verticalScrollBar()->setRange(0, std::max(0, height - viewport()->height()));
    keepOnlyNearCards();
    requestPictures();
    followPointer();
    viewport()->update();
}

std::vector<VisualMemoryMasonryGrid::Placement> VisualMemoryMasonryGrid::placementsNear(int distance) const
{
    const double top = verticalScrollBar()->value() - distance;
    const double bottom = verticalScrollBar()->value() + viewport()->height() + distance;
    std::vector<Placement> near;
    std::copy_if(m_placements.begin(), m_placements.end(), std::back_inserter(near), [&](const Placement &placement) {
        return placement.y + placement.height >= top && placement.y <= bottom;
    });
    return near;
}

/// On whole points, so that no edge is blurred.
QRect VisualMemoryMasonryGrid::rectOf(const Placement &placement) const
{
    const QRectF exact(placement.x, placement.y, placement.width, placement.height);
    const QPoint topLeft = exact.topLeft().toPoint();
    const QPoint bottomRight = exact.bottomRight().toPoint();
    return QRect(topLeft, QSize(bottomRight.x() - topLeft.x(), bottomRight.y() - topLeft.y()))
        .translated(margin, topMargin - verticalScrollBar()->value());
}

std::optional<VisualMemoryMasonryGrid::Placement> VisualMemoryMasonryGrid::placementAt(QPoint position) const
{
    for (const Placement &placement : placementsNear(0)) {
        if (rectOf(placement).contains(position))
            return placement;
    }
    return std::nullopt;
}

const VisualMemoryItem *VisualMemoryMasonryGrid::itemAt(QPoint position) const
{
    const auto placement = placementAt(position);
    return placement ? &m_contents.item(placement->index) : nullptr;
}

const QPixmap &VisualMemoryMasonryGrid::drawnCard(const Placement &placement)
{
    const VisualMemoryItem &item = m_contents.item(placement.index);
    const bool isSelected = item.id == m_contents.selectedID();
    const QSize size = rectOf(placement).size();
    const double scale = devicePixelRatioF();
    Card &card = m_cards[item.id];
    if (card.drawn.isNull() || card.drawn.size() != size.grownBy(VisualMemoryGridCard::shadowMargins) * scale
        || card.isSelected != isSelected || card.item != item) {
        card.item = item;
        card.isSelected = isSelected;
        card.drawn = VisualMemoryGridCard{glassTheme(*this), item, isSelected}.drawn(size, card.picture, scale);
    }
    return card.drawn;
}

void VisualMemoryMasonryGrid::keepOnlyNearCards()
{
    QHash<QString, Card> near;
    for (const Placement &placement : placementsNear(preloadMargin)) {
        const QString &id = m_contents.item(placement.index).id;
        near.insert(id, m_cards.value(id));
    }
    m_cards.swap(near);
}

/// Those in sight first.
void VisualMemoryMasonryGrid::requestPictures()
{
    for (const int distance : {0, preloadMargin}) {
        for (const Placement &placement : placementsNear(distance)) {
            const VisualMemoryItem &item = m_contents.item(placement.index);
            Card &card = m_cards[item.id];
            if (card.isRequested)
                continue;
            if (m_requestedPictures >= mostRequests)
                return;
            card.isRequested = true;
            ++m_requestedPictures;
            m_images.request(item, pictureBox * devicePixelRatioF(), this, [this, id = item.id](const QImage &picture) {
                --m_requestedPictures;
                if (const auto found = m_cards.find(id); found != m_cards.end()) {
                    found->picture = picture;
                    found->drawn = {};
                    viewport()->update();
                }
                QMetaObject::invokeMethod(this, &VisualMemoryMasonryGrid::requestPictures, Qt::QueuedConnection);
            });
        }
    }
}

void VisualMemoryMasonryGrid::paintEvent(QPaintEvent *event)
{
    QPainter painter(viewport());
    for (const Placement &placement : placementsNear(VisualMemoryGridCard::shadowMargins.bottom())) {
        const QRect place = rectOf(placement).marginsAdded(VisualMemoryGridCard::shadowMargins);
        if (event->region().intersects(place))
            painter.drawPixmap(place.topLeft(), drawnCard(placement));
    }
}

void VisualMemoryMasonryGrid::resizeEvent(QResizeEvent *)
{
    layOut();
}

void VisualMemoryMasonryGrid::scrollContentsBy(int, int)
{
    keepOnlyNearCards();
    requestPictures();
    followPointer();
    viewport()->update();
}

void VisualMemoryMasonryGrid::changeEvent(QEvent *event)
{
    QAbstractScrollArea::changeEvent(event);
    if (event->type() != QEvent::PaletteChange)
        return;
    for (Card &card : m_cards)
        card.drawn = {};
    viewport()->update();
}

bool VisualMemoryMasonryGrid::viewportEvent(QEvent *event)
{
    if (event->type() == QEvent::ToolTip) {
        const auto *help = static_cast<QHelpEvent *>(event);
        const QPoint position = viewport()->mapFromGlobal(help->globalPos());
        // The next movement takes it away, since it may cover the buttons.
        const QRect rest(position - QPoint(4, 4), QSize(9, 9));
        if (const VisualMemoryItem *item = itemAt(position))
            QToolTip::showText(help->globalPos(), itemToolTip(*item, toolTipCharacters), viewport(), rest);
        return true;
    }
    if (event->type() == QEvent::Leave)
        m_band->fadeAway();
    return QAbstractScrollArea::viewportEvent(event);
}

/// The card may have come below the pointer, or changed there.
void VisualMemoryMasonryGrid::followPointer()
{
    const QPoint position = viewport()->mapFromGlobal(QCursor::pos());
    const auto placement = viewport()->underMouse() ? placementAt(position) : std::nullopt;
    if (placement)
        m_band->showFor(m_contents.item(placement->index), rectOf(*placement));
    else
        m_band->fadeAway();
}

void VisualMemoryMasonryGrid::mousePressEvent(QMouseEvent *event)
{
    m_pressedItem.reset();
    if (event->button() != Qt::LeftButton)
        return;
    m_pressedAt = event->position().toPoint();
    if (const VisualMemoryItem *item = itemAt(m_pressedAt))
        m_pressedItem = *item;
}

void VisualMemoryMasonryGrid::mouseMoveEvent(QMouseEvent *event)
{
    if (!(event->buttons() & Qt::LeftButton)) {
        followPointer();
        return;
    }
    if (m_pressedItem
        && (event->position().toPoint() - m_pressedAt).manhattanLength() >= QApplication::startDragDistance())
        startDrag();
}

void VisualMemoryMasonryGrid::startDrag()
{
    const VisualMemoryItem item = *std::exchange(m_pressedItem, std::nullopt);
    m_band->hide();
    constexpr QSize largest(180, 180);
    const QPixmap card = m_cards.value(item.id).drawn;
    m_actions.drag(item, card.scaled(largest * card.devicePixelRatio(), Qt::KeepAspectRatio, Qt::SmoothTransformation));
}

void VisualMemoryMasonryGrid::mouseReleaseEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton && m_pressedItem)
        m_contents.select(m_pressedItem->id);
}

/// The second press of the two; the first one chose the item.
void VisualMemoryMasonryGrid::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton && m_pressedItem && m_pressedItem->kind != ExportKind::clipboardText) {
        const VisualMemoryItem item = *std::exchange(m_pressedItem, std::nullopt);
        m_actions.open(item);
    }
}

void VisualMemoryMasonryGrid::contextMenuEvent(QContextMenuEvent *event)
{
    if (const VisualMemoryItem *item = itemAt(event->pos()))
        popUpItemMenu(*item, {m_actions.annotate, m_actions.remove}, event->globalPos(), *window());
}

}
