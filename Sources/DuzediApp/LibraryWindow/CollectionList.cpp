#include "LibraryWindow/CollectionList.h"

#include "LibraryWindow/CollectionButton.h"
#include "LibraryWindow/OverlayScroller.h"

#include <algorithm>

namespace duzedi {

namespace {

constexpr int rowStep = CollectionButton::rowHeight + 8;
constexpr int trailingPadding = 4;

}

CollectionList::CollectionList(std::function<void(const QString &)> onChoose)
    : m_onChoose(std::move(onChoose))
{
    setFrameShape(QFrame::NoFrame);
    setFocusPolicy(Qt::NoFocus);
    viewport()->setAutoFillBackground(false);
    verticalScrollBar()->setSingleStep(rowStep / 2);
    new OverlayScroller(*this);
}

void CollectionList::setSummary(const VisualMemoryLibraryCollectionSummary &summary)
{
    m_summary = summary;
    placeRows();
}

void CollectionList::setChosen(const std::optional<QString> &collection)
{
    m_chosen = collection;
    placeRows();
}

void CollectionList::resizeEvent(QResizeEvent *)
{
    placeRows();
}

void CollectionList::scrollContentsBy(int, int)
{
    placeRows();
}

void CollectionList::placeRows()
{
    const int height = viewport()->height();
    const auto count = static_cast<int>(m_summary.collections.size());
    verticalScrollBar()->setPageStep(height);
    verticalScrollBar()->setRange(0, std::max(0, count * rowStep - height));

    const int first = verticalScrollBar()->value() / rowStep;
    const int last = std::min(count - 1, (verticalScrollBar()->value() + height) / rowStep);
    const auto needed = static_cast<size_t>(std::max(0, last - first + 1));
    while (m_rows.size() < needed) {
        auto *row = new CollectionButton(QStringLiteral("folder"), viewport());
        connect(row, &QAbstractButton::clicked, this, [this, row] { m_onChoose(row->text()); });
        m_rows.push_back(row);
    }
    // A name keeps its widget while it is in sight, so that a press isn't passed on to another one.
    for (size_t i = 0; i < m_rows.size(); ++i) {
        const auto rows = static_cast<int>(m_rows.size());
        const int number = first + (static_cast<int>(i) - first % rows + rows) % rows;
        CollectionButton *row = m_rows[i];
        row->setVisible(number <= last);
        if (number > last)
            continue;
        const QString &name = m_summary.collections.at(number);
        row->setText(name);
        row->setCount(m_summary.count(name));
        row->setChecked(m_chosen == name);
        row->setGeometry(0, number * rowStep - verticalScrollBar()->value(), viewport()->width() - trailingPadding,
                         CollectionButton::rowHeight);
    }
}

}
