#include "LibraryWindow/HoverTagStrip.h"

#include "Glass/GlassFont.h"
#include "Glass/GlassShape.h"

#include <QFontMetricsF>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

constexpr double spacing = 6;
constexpr double morePillWidth = 26;
constexpr double narrowestTag = 34;
constexpr double widestTag = 64;

void paintPill(QPainter &painter, const QRectF &rect, const QString &title, Qt::Alignment alignment,
               const RuzidizoGlassTheme &theme)
{
    const QRectF box = rect.adjusted(0.5, 0.5, -0.5, -0.5);
    const QPainterPath shape = glassRoundedRect(box, box.height() / 2);
    painter.fillPath(shape, theme.autoTagFill);
    painter.strokePath(shape, QPen(theme.autoTagStroke, 1));
    const QRectF place = rect.adjusted(8, 0, -8, 0);
    painter.setPen(theme.autoTagText);
    const QFontMetricsF metrics(painter.font(), painter.device());
    painter.drawText(place, alignment | Qt::AlignVCenter | Qt::TextSingleLine,
                     metrics.elidedText(title, Qt::ElideRight, place.width() + 1));
}

}

HoverTagStrip::Layout HoverTagStrip::layout(qsizetype tagCount, double width)
{
    const qsizetype most = width < 92 ? 1 : width < 154 ? 2 : 3;
    Layout layout;
    layout.tagCount = std::min(tagCount, most);
    layout.hasMore = tagCount > most;
    const double gaps = static_cast<double>(std::max<qsizetype>(layout.tagCount - 1, 0) + (layout.hasMore ? 1 : 0));
    const double room = std::max(width - (layout.hasMore ? morePillWidth : 0) - spacing * gaps, narrowestTag);
    layout.tagWidth = std::clamp(std::floor(room / static_cast<double>(std::max<qsizetype>(layout.tagCount, 1))),
                                 narrowestTag, widestTag);
    return layout;
}

void HoverTagStrip::paint(QPainter &painter, const QRectF &rect, const QStringList &tags,
                          const RuzidizoGlassTheme &theme)
{
    const Layout layout = HoverTagStrip::layout(tags.size(), rect.width());
    painter.save();
    painter.setClipRect(rect, Qt::IntersectClip);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setFont(glassFont(10, QFont::Medium));
    QRectF pill(rect.topLeft(), QSizeF(layout.tagWidth, rect.height()));
    for (const QString &tag : tags.mid(0, layout.tagCount)) {
        paintPill(painter, pill, u'#' + tag, Qt::AlignLeft, theme);
        pill.translate(layout.tagWidth + spacing, 0);
    }
    if (layout.hasMore)
        paintPill(painter, {pill.topLeft(), QSizeF(morePillWidth, rect.height())}, QString(QChar(0x2026)),
                  Qt::AlignHCenter, theme);
    painter.restore();
}

}
