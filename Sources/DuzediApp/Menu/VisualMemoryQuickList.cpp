#include "Menu/VisualMemoryQuickList.h"

#include <QApplication>
#include <QCursor>
#include <QMouseEvent>
#include <QScrollBar>
#include <QVBoxLayout>
#include <QWindow>

#include <algorithm>

namespace duzedi {

namespace {

constexpr int tallest = 294;
constexpr int spacing = 3;

}

VisualMemoryQuickList::VisualMemoryQuickList(VisualMemoryQuickRow::Actions actions, VisualMemoryImages &images,
                                             QWidget *footer, int rowWidth)
    : m_actions(std::move(actions))
    , m_images(images)
    , m_layout(new QVBoxLayout)
{
    setFrameShape(QFrame::NoFrame);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setWidgetResizable(true);
    setMaximumHeight(tallest);
    setFocusPolicy(Qt::NoFocus);
    viewport()->setAutoFillBackground(false);

    m_layout->setContentsMargins(0, 0, 0, 0);
    m_layout->setSpacing(spacing);
    if (footer)
        m_layout->addWidget(footer);
    m_layout->addStretch();
    auto *content = new QWidget;
    content->setLayout(m_layout);
    content->setFixedWidth(rowWidth);
    setWidget(content);
    content->setAutoFillBackground(false);
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, &VisualMemoryQuickList::findRowUnderPointer,
            Qt::QueuedConnection);
}

void VisualMemoryQuickList::setItems(const QList<VisualMemoryItem> &items)
{
    QList<VisualMemoryQuickRow *> rows;
    for (const VisualMemoryItem &item : items) {
        const auto known =
            std::find_if(m_rows.begin(), m_rows.end(), [&](const auto *row) { return row->item().id == item.id; });
        VisualMemoryQuickRow *row = nullptr;
        if (known != m_rows.end()) {
            row = *known;
            m_rows.erase(known);
            row->setItem(item);
        } else {
            row = new VisualMemoryQuickRow(item, m_actions, m_images);
        }
        m_layout->insertWidget(static_cast<int>(rows.size()), row);
        rows += row;
    }
    for (VisualMemoryQuickRow *row : m_rows) {
        row->hide();
        row->deleteLater(); // it may be what asked for the change
    }
    m_rows = rows;
    QMetaObject::invokeMethod(this, &VisualMemoryQuickList::findRowUnderPointer, Qt::QueuedConnection);
}

void VisualMemoryQuickList::scrollToTop()
{
    verticalScrollBar()->setValue(0);
}

/// Qt looks for it only when the pointer moves, not when the rows do.
void VisualMemoryQuickList::findRowUnderPointer()
{
    QWindow *menu = window()->windowHandle();
    if (!menu || !window()->underMouse() || QApplication::activePopupWidget()
        || QGuiApplication::mouseButtons() != Qt::NoButton)
        return;
    const QPoint pointer = QCursor::pos();
    QMouseEvent move(QEvent::MouseMove, menu->mapFromGlobal(pointer), pointer, Qt::NoButton, Qt::NoButton,
                     QGuiApplication::keyboardModifiers());
    QCoreApplication::sendEvent(menu, &move);
}

QSize VisualMemoryQuickList::sizeHint() const
{
    return {0, tallest};
}

}
