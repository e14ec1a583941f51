#include "Editor/Painting/TextPainter.h"

#include "Editor/Painting/TurnedPainter.h"
#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"

#include <QPainter>

#include <algorithm>
#include <numbers>

namespace duzedi {

namespace {

/// Moves the painter's origin to the lower left of the text's box and turns it with the box.
void enterBox(QPainter &painter, const TextAnnotation &text, Size size)
{
    const Point center = Rect::at(text.origin, size).center();
    painter.translate(center.x, center.y);
    painter.rotate(text.rotation * 180 / std::numbers::pi);
    painter.translate(-size.width / 2, -size.height / 2);
}

}

void paintText(QPainter &painter, const TextAnnotation &text, const TextLimits &limits)
{
    const auto block = textBlock(text, limits);
    painter.save();
    enterBox(painter, text, block->size());
    block->paint(painter, text.color);
    painter.restore();
}

void paintActiveText(QPainter &painter, const ActiveTextEdit &edit, const TextLimits &limits, double caretWidth)
{
    const TextAnnotation shown = edit.shownItem();
    const auto block = textBlock(shown, limits);
    painter.save();
    enterBox(painter, shown, block->size());
    const auto [from, to] = std::minmax(edit.caret, edit.selectionAnchor);
    for (const Rect &rect : block->rangeRects(from, to))
        painter.fillRect(turned(rect), withOpacity(RuzidizoPalette::selectionBlue, 0.3));
    block->paint(painter, shown.color);
    const TextComposition &composition = edit.composition;
    const auto underline = [&](int start, int end, double height) {
        for (const Rect &rect : block->rangeRects(edit.caret + start, edit.caret + end))
            painter.fillRect(QRectF(rect.x, rect.y, rect.width, height), shown.color);
    };
    underline(0, static_cast<int>(composition.text.size()), caretWidth);
    underline(composition.clauseStart, composition.clauseEnd, 2 * caretWidth);
    if (edit.isCaretVisible) {
        const Rect caret = block->caretRect(edit.caret + composition.caret);
        const double left = std::min(caret.x, std::max(0.0, block->size().width - caretWidth));
        const QRectF bar(left, caret.y, caretWidth, caret.height);
        const double rim = caretWidth / 2; // for dark pictures
        painter.fillRect(bar.adjusted(-rim, -rim, rim, rim), withOpacity(Qt::white, 0.85));
        painter.fillRect(bar, RuzidizoPalette::selectionBlue);
    }
    painter.restore();
}

}
