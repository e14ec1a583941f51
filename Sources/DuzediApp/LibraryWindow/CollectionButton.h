#pragma once

#include "LibraryWindow/LibrarySegmentButton.h"

namespace duzedi {

/// A row of the sidebar: a collection of the library and how much lies in it.
class CollectionButton : public LibrarySegmentButton {
    Q_OBJECT

public:
    static constexpr int rowHeight = 40;

    explicit CollectionButton(const QString &symbol, QWidget *parent = nullptr);

    void setCount(qsizetype count);

    [[nodiscard]] QSize sizeHint() const override;

protected:
    void paintLabel(QPainter &painter, const RuzidizoGlassTheme &theme) override;

private:
    qsizetype m_count = 0;
};

}
