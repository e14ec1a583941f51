#pragma once

#include "Menu/VisualMemoryQuickRow.h"

#include <QScrollArea>

class QVBoxLayout;

namespace duzedi {

/// The newest items that match, below one another, and below them the way to all others.
class VisualMemoryQuickList : public QScrollArea {
    Q_OBJECT

public:
    /// Takes over the footer, which may be missing. What is wider than the rows belongs to the scroll bar.
    VisualMemoryQuickList(VisualMemoryQuickRow::Actions actions, VisualMemoryImages &images, QWidget *footer,
                          int rowWidth);

    /// Rows of items that stay keep their state.
    void setItems(const QList<VisualMemoryItem> &items);

    void scrollToTop();

    [[nodiscard]] QSize sizeHint() const override;

private:
    void findRowUnderPointer();

    VisualMemoryQuickRow::Actions m_actions;
    VisualMemoryImages &m_images;
    QVBoxLayout *m_layout;
    QList<VisualMemoryQuickRow *> m_rows;
};

}
