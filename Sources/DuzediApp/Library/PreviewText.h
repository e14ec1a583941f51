#pragma once

#include <QRectF>
#include <QString>

class QColor;
class QFont;
class QPainter;

namespace duzedi {

/// The beginning of a text, as many lines as asked for and as fit into the height; the last one says when more follows.
void paintPreviewText(QPainter &painter, const QRectF &rect, const QString &text, const QFont &font,
                      const QColor &color, int lineLimit, double lineSpacing);
/// The height that this takes of a text, with at most so many lines.
[[nodiscard]] double previewTextHeight(const QString &text, const QFont &font, double width, int lineLimit,
                                       double lineSpacing);

}
