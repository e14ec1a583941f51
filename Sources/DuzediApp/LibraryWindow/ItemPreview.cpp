#include "LibraryWindow/ItemPreview.h"

#include "Glass/GlassAppearance.h"
#include "Glass/GlassShape.h"
#include "Library/VisualMemoryImages.h"
#include "Library/VisualMemoryThumbnail.h"

#include <QMouseEvent>
#include <QPainter>

namespace duzedi {

namespace {

constexpr int previewHeight = 142;
constexpr double cornerRadius = 20;
constexpr QSize pictureBox(420, 440); // the same as in the cards, so that it is in memory

}

ItemPreview::ItemPreview(VisualMemoryImages &images)
    : m_images(images)
{
    setFixedHeight(previewHeight);
}

void ItemPreview::setItem(const VisualMemoryItem &item)
{
    if (item.id != m_item.id)
        m_picture.reset();
    m_item = item;
    m_images.request(item, pictureBox * devicePixelRatioF(), this, [this, id = item.id](const QImage &picture) {
        if (id != m_item.id)
            return;
        m_picture = picture;
        update();
    });
    update();
}

void ItemPreview::paintEvent(QPaintEvent *)
{
    const RuzidizoGlassTheme &theme = glassTheme(*this);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const QPainterPath shape = glassRoundedRect(rect(), cornerRadius);
    painter.fillPath(shape, theme.imageWellFill);
    painter.setClipPath(shape);
    if (m_picture || m_item.kind == ExportKind::clipboardText)
        VisualMemoryThumbnail{theme, m_item, true}.paint(painter, rect(), m_picture.value_or(QImage()));
    painter.setClipping(false);
    painter.strokePath(glassRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), cornerRadius - 0.5),
                       QPen(theme.hairline, 1));
}

void ItemPreview::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        Q_EMIT clicked();
}

void ItemPreview::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        Q_EMIT doubleClicked();
}

}
