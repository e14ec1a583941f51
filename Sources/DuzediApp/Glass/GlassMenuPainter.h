#pragma once

class QPainter;
class QRect;
class QSize;
class QStyleOptionMenuItem;

namespace duzedi {

/// The look of menus and tooltips.
namespace GlassMenuPainter {

/// The part of a menu's window that its shadow takes on each side.
[[nodiscard]] int shadowWidth();

void panel(QPainter &painter, const QRect &window);
void item(QPainter &painter, const QStyleOptionMenuItem &item);
/// The size of an item whose texts take `text`.
[[nodiscard]] QSize itemSize(const QStyleOptionMenuItem &item, const QSize &text);

void toolTip(QPainter &painter, const QRect &rect);

}

}
