#pragma once

#include "Memory/VisualMemoryItem.h"

#include <QImage>
#include <QWidget>

namespace duzedi {

class VisualMemoryImages;

/// The large picture of the item in the detail panel.
class ItemPreview : public QWidget {
    Q_OBJECT

public:
    explicit ItemPreview(VisualMemoryImages &images);

    void setItem(const VisualMemoryItem &item);

Q_SIGNALS:
    void clicked();
    void doubleClicked();

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    VisualMemoryImages &m_images;
    VisualMemoryItem m_item;
    std::optional<QImage> m_picture; // null when there is none to read
};

}
