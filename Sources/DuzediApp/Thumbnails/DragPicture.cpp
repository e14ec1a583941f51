#include "Thumbnails/DragPicture.h"

#include "Glass/GlassAppearance.h"
#include "Glass/SymbolImageResolver.h"

#include <QPainter>

#include <algorithm>

namespace duzedi {

QPixmap dragPicture(const std::vector<QImage> &pictures)
{
    constexpr QSize largest(128, 96);
    constexpr int step = 8;
    if (pictures.empty())
        return SymbolImageResolver::icon(QStringLiteral("doc.on.doc")).pixmap(32);

    // Without transparency the corners between several pictures would be white.
    const std::size_t most = GlassAppearance::shared().isComposited() ? 3 : 1;
    std::vector<QRectF> places;
    QRectF bounds;
    for (std::size_t i = 0; i < std::min(most, pictures.size()); ++i) {
        const double offset = step * static_cast<double>(i);
        const QSizeF size = pictures[i].deviceIndependentSize().scaled(largest, Qt::KeepAspectRatio);
        places.emplace_back(QPointF(offset, offset), size);
        bounds |= places.back();
    }

    const double scale = pictures.front().devicePixelRatio();
    QPixmap pixmap((bounds.size() * scale).toSize());
    pixmap.setDevicePixelRatio(scale);
    pixmap.fill(Qt::transparent);
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.setPen(QColor(0, 0, 0, 70));
    for (std::size_t i = places.size(); i-- > 0;) {
        painter.drawImage(places[i], pictures[i]);
        painter.drawRect(places[i].adjusted(0.5, 0.5, -0.5, -0.5));
    }
    return pixmap;
}

}
