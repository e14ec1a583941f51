#pragma once

#include "LibraryWindow/LibraryContents.h"
#include "LibraryWindow/MasonryLayout.h"

#include <QAbstractScrollArea>
#include <QHash>
#include <QImage>
#include <QPixmap>

#include <functional>

namespace duzedi {

class CardBand;
class VisualMemoryImageMetrics;
class VisualMemoryImages;

/// The shown items of the library as cards in columns. Only what is in sight, or nearly, is kept as pictures.
class VisualMemoryMasonryGrid : public QAbstractScrollArea {
    Q_OBJECT

public:
    struct Actions {
        using ItemAction = std::function<void(const VisualMemoryItem &)>;
        ItemAction open;
        ItemAction annotate;
        ItemAction favorite;
        ItemAction pin;
        ItemAction remove;
        std::function<void(const VisualMemoryItem &, const QPixmap &picture)> drag;
    };

    VisualMemoryMasonryGrid(LibraryContents &contents, VisualMemoryImages &images,
                            const VisualMemoryImageMetrics &metrics, Actions actions);

    void setCardWidth(int width);
    void layOut();

    /// Room around the cards, in which their shadows lie.
    static constexpr int margin = 14;

protected:
    bool viewportEvent(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void scrollContentsBy(int dx, int dy) override;
    void changeEvent(QEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;

private:
    using Placement = VisualMemoryMasonryLayout::Placement;
    struct Card {
        std::optional<QImage> picture; // null when there is none to read
        bool isRequested = false;
        QPixmap drawn; // as of the following
        VisualMemoryItem item;
        bool isSelected = false;
    };

    [[nodiscard]] std::vector<Placement> placementsNear(int distance) const;
    [[nodiscard]] QRect rectOf(const Placement &placement) const;
    [[nodiscard]] std::optional<Placement> placementAt(QPoint position) const;
    [[nodiscard]] const VisualMemoryItem *itemAt(QPoint position) const;
    [[nodiscard]] const QPixmap &drawnCard(const Placement &placement);
    void keepOnlyNearCards();
    void requestPictures();
    void followPointer();
    void startDrag();

    LibraryContents &m_contents;
    VisualMemoryImages &m_images;
    const VisualMemoryImageMetrics &m_metrics;
    Actions m_actions;
    VisualMemoryMasonryLayout m_layout;
    std::vector<Placement> m_placements;
    QHash<QString, Card> m_cards; // by the item's id
    int m_requestedPictures = 0;
    CardBand *m_band;
    std::optional<VisualMemoryItem> m_pressedItem; // whatever lies there by the time of the release
    QPoint m_pressedAt;
};

}
