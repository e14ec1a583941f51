#include "LibraryWindow/FlowLayout.h"

#include <algorithm>

namespace duzedi {

FlowLayout::FlowLayout(int spacing)
{
    setContentsMargins(0, 0, 0, 0);
    setSpacing(spacing);
}

FlowLayout::~FlowLayout()
{
    qDeleteAll(m_items);
}

void FlowLayout::addItem(QLayoutItem *item)
{
    m_items += item;
}

int FlowLayout::count() const
{
    return static_cast<int>(m_items.size());
}

QLayoutItem *FlowLayout::itemAt(int index) const
{
    return m_items.value(index);
}

QLayoutItem *FlowLayout::takeAt(int index)
{
    return index >= 0 && index < count() ? m_items.takeAt(index) : nullptr;
}

QList<QRect> FlowLayout::places(int width) const
{
    const int limit = std::max(width, 1);
    QList<QRect> places;
    QPoint next;
    int rowHeight = 0;
    for (const QLayoutItem *item : m_items) {
        // What is wider than all there is gets that, and shortens its text.
        const QSize size = item->sizeHint().boundedTo({limit, QLAYOUTSIZE_MAX});
        if (next.x() > 0 && next.x() + size.width() > limit) {
            next = {0, next.y() + rowHeight + spacing()};
            rowHeight = 0;
        }
        places += QRect(next, size);
        next.rx() += size.width() + spacing();
        rowHeight = std::max(rowHeight, size.height());
    }
    return places;
}

int FlowLayout::heightForWidth(int width) const
{
    int height = 0;
    for (const QRect &place : places(width))
        height = std::max(height, place.bottom() + 1);
    return height;
}

QSize FlowLayout::sizeHint() const
{
    return minimumSize();
}

QSize FlowLayout::minimumSize() const
{
    return {0, heightForWidth(QLAYOUTSIZE_MAX)}; // one row; how many are needed depends on the width
}

void FlowLayout::setGeometry(const QRect &rect)
{
    QLayout::setGeometry(rect);
    const QList<QRect> all = places(rect.width());
    for (qsizetype i = 0; i < all.size(); ++i)
        m_items[i]->setGeometry(all[i].translated(rect.topLeft()));
}

}
