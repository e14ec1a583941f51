#pragma once

#include "Thumbnails/FloatingThumbnailAction.h"
#include "Thumbnails/FloatingThumbnailItem.h"
#include "Thumbnails/FloatingThumbnailPanel.h"
#include "Thumbnails/FloatingThumbnailPicture.h"

#include <chrono>

namespace duzedi {

class GlassIconButton;

/// The card of one capture: its picture, and buttons while the pointer is over it.
class FloatingThumbnailCard : public FloatingThumbnailPanel {
    Q_OBJECT

public:
    FloatingThumbnailCard(const FloatingThumbnailItem &item, FloatingThumbnailPicture picture);

    /// Shows the actions that fit the item now.
    void setItem(const FloatingThumbnailItem &item);
    [[nodiscard]] QSize cardSize() const;
    [[nodiscard]] const QImage &picture() const { return m_picture.image; }

Q_SIGNALS:
    void chosen(FloatingThumbnailAction action);
    void scrolledSideways(int distance, std::chrono::milliseconds time);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void contextMenuEvent(QContextMenuEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    void fillBar();
    GlassIconButton *makeButton(FloatingThumbnailAction action, int size);
    void setControlsShown(bool shown);
    [[nodiscard]] QRect pictureRect() const;
    void paintPicture(QPainter &painter) const;
    void paintKind(QPainter &painter) const;

    FloatingThumbnailItem m_item;
    FloatingThumbnailPicture m_picture;
    QWidget *m_bar;
    QWidget *m_corner;
};

}
