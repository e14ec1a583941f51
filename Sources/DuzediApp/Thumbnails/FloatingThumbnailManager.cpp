#include "Thumbnails/FloatingThumbnailManager.h"

#include "Clipboard/DragData.h"
#include "Geometry/UpwardSpace.h"
#include "Threads/Background.h"
#include "Thumbnails/DragPicture.h"
#include "Thumbnails/DraggedFiles.h"
#include "Thumbnails/FloatingThumbnailCard.h"
#include "Thumbnails/FloatingThumbnailLayout.h"
#include "Thumbnails/FloatingThumbnailStackHandle.h"
#include "Windows/NotificationWatch.h"

#include <QApplication>
#include <QCursor>
#include <QDrag>
#include <QScreen>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

const ScreenInfo *screenFor(const FloatingThumbnailItem &item, const ScreenSpace &space)
{
    if (item.displayID) {
        if (const ScreenInfo *screen = space.screenWithID(*item.displayID))
            return screen;
    }
    if (item.captureFrame)
        return space.screenFor(*item.captureFrame);
    const ScreenInfo *underPointer = space.screenAt(globalPointer());
    return underPointer ? underPointer : space.primary();
}

}

FloatingThumbnailManager::FloatingThumbnailManager(DismissTimes::Clock clock)
    : m_times(std::move(clock), [this] { hideDueCards(); })
{
    const auto layOutAgain = [this] { layOut(); };
    connect(qApp, &QGuiApplication::screenRemoved, this, layOutAgain);
    connect(qApp, &QGuiApplication::primaryScreenChanged, this, layOutAgain);
    connect(qApp, &QGuiApplication::screenAdded, this, &FloatingThumbnailManager::watch);
    for (QScreen *screen : QGuiApplication::screens())
        watch(screen);
}

FloatingThumbnailManager::~FloatingThumbnailManager()
{
    dismissAll();
}

std::chrono::milliseconds FloatingThumbnailManager::steadyTime()
{
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now().time_since_epoch());
}

void FloatingThumbnailManager::watch(QScreen *screen)
{
    connect(screen, &QScreen::availableGeometryChanged, this, [this] { layOut(); });
}

void FloatingThumbnailManager::show(const FloatingThumbnailItem &item)
{
    const ScreenSpace space = ScreenSpace::current();
    const ScreenInfo *screen = screenFor(item, space);
    m_entries.push_back({item, screen ? screen->displayID : 0, nullptr});

    const auto read = [item, scale = screen ? screen->scale : 1] { return FloatingThumbnailPicture::of(item, scale); };
    inBackground(this, read, [this, id = item.id](const FloatingThumbnailPicture &picture) {
        if (const Entry *entry = find(id))
            makeCard(id, new FloatingThumbnailCard(entry->item, picture));
    });
}

void FloatingThumbnailManager::makeCard(const QUuid &id, FloatingThumbnailCard *card)
{
    connect(card, &FloatingThumbnailCard::chosen, this,
            [this, id](FloatingThumbnailAction action) { perform(action, id); });
    connect(card, &FloatingThumbnailCard::scrolledSideways, this,
            [this, id](int distance, std::chrono::milliseconds time) {
                if (m_swipe.add(distance, time))
                    perform(FloatingThumbnailAction::hide, id);
            });
    connect(card, &FloatingThumbnailCard::dragStarted, this, [this, id] { drag({id}); });
    connect(card, &FloatingThumbnailCard::pointerLeft, this, [this] {
        m_times.restartAll();
        layOut();
    });
    card->setSuppressed(m_isSuppressed);
    find(id)->card = card;
    m_times.start(id);
    watchNotifications();
    layOut();
}

void FloatingThumbnailManager::update(const FloatingThumbnailItem &item)
{
    Entry *entry = find(item.id);
    if (!entry)
        return;
    entry->item = item;
    if (entry->card)
        entry->card->setItem(item);
}

void FloatingThumbnailManager::dismiss(const QUuid &id)
{
    const Entry *entry = find(id);
    if (!entry)
        return;
    if (entry->card)
        entry->card->vanish();
    m_times.remove(id);
    m_entries.erase(m_entries.begin() + (entry - m_entries.data()));
    if (m_entries.empty())
        m_notifications.reset();
    layOut();
}

void FloatingThumbnailManager::dismissAll()
{
    m_notifications.reset();
    for (const Entry &entry : std::exchange(m_entries, {})) {
        delete entry.card;
        m_times.remove(entry.item.id);
    }
    for (const auto &[displayID, handle] : std::exchange(m_handles, {}))
        delete handle;
}

std::vector<FloatingThumbnailItem> FloatingThumbnailManager::items() const
{
    std::vector<FloatingThumbnailItem> items;
    for (const Entry &entry : m_entries)
        items.push_back(entry.item);
    return items;
}

FloatingThumbnailManager::Entry *FloatingThumbnailManager::find(const QUuid &id)
{
    const auto entry = std::find_if(m_entries.begin(), m_entries.end(),
                                    [&](const Entry &candidate) { return candidate.item.id == id; });
    return entry == m_entries.end() ? nullptr : &*entry;
}

void FloatingThumbnailManager::perform(FloatingThumbnailAction action, const QUuid &id)
{
    // A copy: the card may be dismissed meanwhile.
    if (const Entry *entry = find(id); entry && onAction)
        onAction(action, FloatingThumbnailItem(entry->item));
}

// Time

void FloatingThumbnailManager::setDismissDelay(double seconds)
{
    m_times.setDelay(std::chrono::milliseconds(std::lround(std::max(seconds, 0.0) * 1000)));
}

void FloatingThumbnailManager::setSuppressed(bool suppressed)
{
    if (suppressed == m_isSuppressed)
        return;
    m_isSuppressed = suppressed;
    for (const Entry &entry : m_entries) {
        if (entry.card)
            entry.card->setSuppressed(suppressed);
    }
    for (const auto &[displayID, handle] : m_handles) {
        if (handle)
            handle->setSuppressed(suppressed);
    }
    m_times.setPaused(suppressed);
}

void FloatingThumbnailManager::hideDueCards()
{
    if (isInUse()) {
        m_times.restartAll();
        return;
    }
    for (const QUuid &id : m_times.takeDue())
        perform(FloatingThumbnailAction::hide, id); // one whose result can't be saved stays
}

bool FloatingThumbnailManager::isInUse() const
{
    const auto isUnderPointer = [pointer = QCursor::pos()](const QPointer<FloatingThumbnailCard> &card) {
        return card && card->isVisible() && card->panelFrame().contains(pointer);
    };
    return m_isDragging || QApplication::activePopupWidget()
        || std::any_of(m_entries.begin(), m_entries.end(),
                       [&](const Entry &entry) { return isUnderPointer(entry.card); });
}

// Places

void FloatingThumbnailManager::setPosition(FloatingThumbnailPosition position)
{
    m_position = position;
    layOut();
}

void FloatingThumbnailManager::keepClearOf(const Rect &occupied)
{
    if (occupied == m_occupied)
        return;
    m_occupied = occupied;
    layOut();
}

void FloatingThumbnailManager::watchNotifications()
{
    if (m_notifications)
        return;
    m_notifications = std::make_unique<NotificationWatch>();
    connect(m_notifications.get(), &NotificationWatch::changed, this, [this] {
        if (!isInUse()) // no card moves away from the pointer
            layOut();
    });
}

Rect FloatingThumbnailManager::occupiedPart(const ScreenInfo &screen, const ScreenSpace &space) const
{
    Rect occupied = m_occupied.intersection(screen.frame);
    if (!m_notifications)
        return occupied;
    for (const QRect &pixels : m_notifications->frames()) {
        const Rect part = space.fromPixels(pixels).intersection(screen.frame);
        if (!part.isEmpty())
            occupied = occupied.isEmpty() ? part : occupied.united(part);
    }
    return occupied;
}

void FloatingThumbnailManager::layOut()
{
    const ScreenSpace space = ScreenSpace::current();
    for (Entry &entry : m_entries) {
        if (!space.screenWithID(entry.displayID) && space.primary())
            entry.displayID = space.primary()->displayID; // its own was unplugged
    }
    for (const ScreenInfo &screen : space.screens())
        layOut(screen, space);
    std::erase_if(m_handles, [&](const auto &handle) {
        const bool isGone = !space.screenWithID(handle.first);
        if (isGone)
            delete handle.second;
        return isGone;
    });
}

void FloatingThumbnailManager::layOut(const ScreenInfo &screen, const ScreenSpace &space)
{
    std::vector<FloatingThumbnailPanel *> panels;
    std::vector<Size> sizes;
    for (const Entry &entry : m_entries) {
        if (!entry.card || entry.displayID != screen.displayID)
            continue;
        panels.push_back(entry.card);
        sizes.push_back(sizeOf(entry.card->cardSize()));
    }

    auto &handle = m_handles[screen.displayID];
    if (panels.size() < 2) {
        if (handle)
            handle->vanish();
        handle.clear();
    } else {
        if (!handle) {
            handle = new FloatingThumbnailStackHandle;
            handle->setSuppressed(m_isSuppressed);
            connect(handle, &FloatingThumbnailStackHandle::dragStarted, this,
                    [this, displayID = screen.displayID] { dragStack(displayID); });
        }
        panels.push_back(handle);
        sizes.push_back(sizeOf(handle->panelSizeHint()));
    }

    const auto frames =
        FloatingThumbnailLayout{screen.visibleFrame, m_position}.framesBeside(occupiedPart(screen, space), sizes);
    for (std::size_t i = 0; i < panels.size(); ++i)
        panels[i]->place(space.toQt(frames[i]).toRect());
}

// Dragging

void FloatingThumbnailManager::dragStack(std::uint32_t displayID)
{
    std::vector<QUuid> ids;
    for (const Entry &entry : m_entries) {
        if (entry.card && entry.displayID == displayID)
            ids.push_back(entry.item.id);
    }
    drag(ids);
}

void FloatingThumbnailManager::drag(const std::vector<QUuid> &ids)
{
    for (const QUuid &id : ids) {
        if (const Entry *entry = find(id); entry && entry->item.ownership == FloatingThumbnailOwnership::temporary)
            perform(FloatingThumbnailAction::saveOrReveal, id);
    }
    std::vector<QUuid> dragged;
    std::vector<QImage> pictures;
    QList<QUrl> files;
    for (const QUuid &id : ids) {
        const Entry *entry = find(id);
        if (!entry || entry->item.ownership == FloatingThumbnailOwnership::temporary)
            continue;
        dragged.push_back(id);
        files.append(entry->item.url);
        if (entry->card && !entry->card->picture().isNull())
            pictures.push_back(entry->card->picture());
    }
    if (files.isEmpty())
        return;

    // Only a copy is on offer: no other program may move the user's file away.
    auto *drag = new QDrag(this);
    drag->setMimeData(new DraggedFiles(files));
    offerToEveryProgram(*drag->mimeData());
    const QPixmap picture = dragPicture(pictures);
    drag->setPixmap(picture);
    drag->setHotSpot(QRectF({}, picture.deviceIndependentSize()).center().toPoint());
    m_isDragging = true;
    const bool isTaken = drag->exec(Qt::CopyAction) != Qt::IgnoreAction;
    m_isDragging = false;
    m_times.restartAll();
    if (!isTaken)
        return;
    for (const QUuid &id : dragged)
        perform(FloatingThumbnailAction::retainedAfterDrag, id);
}

}
