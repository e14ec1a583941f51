#pragma once

#include "Preferences/BehaviourChoices.h"
#include "Screen/ScreenSpace.h"
#include "Thumbnails/DismissTimes.h"
#include "Thumbnails/FloatingThumbnailAction.h"
#include "Thumbnails/FloatingThumbnailItem.h"
#include "Thumbnails/SwipeGesture.h"

#include <QObject>
#include <QPointer>

#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <vector>

class QScreen;

namespace duzedi {

class FloatingThumbnailCard;
class FloatingThumbnailStackHandle;
class NotificationWatch;

/// The cards of the latest captures, stacked in a corner of their screens. A card stays until `dismiss` is called for
/// it: what an action means for files and the library is decided by whoever carries it out.
class FloatingThumbnailManager : public QObject {
    Q_OBJECT

public:
    explicit FloatingThumbnailManager(DismissTimes::Clock clock = steadyTime);
    ~FloatingThumbnailManager() override;

    /// Carries out what the user does with a card. Before a temporary item is dragged, `saveOrReveal` is called for it
    /// and `update` expected in return, so that the other program gets a path that lasts.
    std::function<void(FloatingThumbnailAction, const FloatingThumbnailItem &)> onAction;

    void show(const FloatingThumbnailItem &item);
    /// The same card for an item that has been saved.
    void update(const FloatingThumbnailItem &item);
    void dismiss(const QUuid &id);
    /// At once, without animation.
    void dismissAll();
    /// Oldest first.
    [[nodiscard]] std::vector<FloatingThumbnailItem> items() const;

    void setPosition(FloatingThumbnailPosition position);
    /// The cards stand beside this part of the screen instead of in it. An empty one is none.
    void keepClearOf(const Rect &occupied);
    /// After this time without the pointer over a card, `hide` is called for it; never when 0 or less. The time starts
    /// anew for all cards.
    void setDismissDelay(double seconds);
    /// Takes all cards out of sight for a capture. Their time stands still.
    void setSuppressed(bool suppressed);

    /// What the timer calls.
    void hideDueCards();

private:
    struct Entry {
        FloatingThumbnailItem item;
        std::uint32_t displayID = 0;
        QPointer<FloatingThumbnailCard> card; // once its picture is ready
    };

    static std::chrono::milliseconds steadyTime();

    [[nodiscard]] Entry *find(const QUuid &id);
    void makeCard(const QUuid &id, FloatingThumbnailCard *card);
    void perform(FloatingThumbnailAction action, const QUuid &id);
    void drag(const std::vector<QUuid> &ids);
    void dragStack(std::uint32_t displayID);

    [[nodiscard]] bool isInUse() const;

    void layOut();
    void layOut(const ScreenInfo &screen, const ScreenSpace &space);
    [[nodiscard]] Rect occupiedPart(const ScreenInfo &screen, const ScreenSpace &space) const;
    void watchNotifications();
    void watch(QScreen *screen);

    DismissTimes m_times;
    SwipeGesture m_swipe;
    std::vector<Entry> m_entries;
    std::map<std::uint32_t, QPointer<FloatingThumbnailStackHandle>> m_handles; // by screen
    FloatingThumbnailPosition m_position = FloatingThumbnailPosition::bottomRight;
    Rect m_occupied;
    std::unique_ptr<NotificationWatch> m_notifications; // while there are cards, which stand beside them
    bool m_isSuppressed = false;
    bool m_isDragging = false;
};

}
