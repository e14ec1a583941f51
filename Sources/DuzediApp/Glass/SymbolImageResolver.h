#pragma once

#include <QColor>
#include <QIcon>
#include <QImage>
#include <QRectF>
#include <QString>

class QPainter;

namespace duzedi {

/// The program's icons, found by name. They are drawn in one colour and stay sharp at any scale.
namespace SymbolImageResolver {

/// A square picture, `size` points wide; null for an unknown name. Kept for the next call.
[[nodiscard]] QImage image(const QString &name, double size, const QColor &color, double devicePixelRatio);

/// Draws the icon in the middle of `rect`, `size` points wide, on whole device pixels.
void paint(QPainter &painter, const QRectF &rect, const QString &name, double size, const QColor &color);

/// For Qt's own buttons and menus: takes the colour of their texts. Null for an unknown name.
[[nodiscard]] QIcon icon(const QString &name);
[[nodiscard]] QIcon icon(const QString &name, const QColor &color);

/// The width at which an icon looks as large as text of this font size.
[[nodiscard]] double sizeForFont(double fontPointSize);

}

}
