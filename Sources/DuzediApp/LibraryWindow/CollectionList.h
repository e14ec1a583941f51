#pragma once

#include "Memory/VisualMemoryCollections.h"

#include <QAbstractScrollArea>

#include <functional>

namespace duzedi {

class CollectionButton;

/// The tags and applications of the library below one another. However many there are, only those in sight have a
/// widget.
class CollectionList : public QAbstractScrollArea {
    Q_OBJECT

public:
    explicit CollectionList(std::function<void(const QString &)> onChoose);

    void setSummary(const VisualMemoryLibraryCollectionSummary &summary);
    void setChosen(const std::optional<QString> &collection);

protected:
    void resizeEvent(QResizeEvent *event) override;
    void scrollContentsBy(int dx, int dy) override;

private:
    void placeRows();

    std::function<void(const QString &)> m_onChoose;
    VisualMemoryLibraryCollectionSummary m_summary;
    std::optional<QString> m_chosen;
    std::vector<CollectionButton *> m_rows; // reused for other names while the user scrolls
};

}
