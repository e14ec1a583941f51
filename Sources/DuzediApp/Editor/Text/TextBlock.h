#pragma once

#include "Geometry/Rect.h"

#include <QString>

#include <memory>
#include <optional>
#include <vector>

class QColor;
class QPainter;

namespace duzedi {

/// A text and the box it is to fit. All lengths have one unit, usually pixels of the annotated image.
struct TextBlockRequest {
    QString text;
    double fontSize = 0;
    std::optional<double> preferredWidth;
    double minimumWidth = 1;
    double maximumWidth = 1e6; // lines wrap here

    bool operator==(const TextBlockRequest &) const = default;
};

/// A text set in lines. Its box is the only measure of a text: what is typed, selected, painted on the screen and
/// written to a file uses the same lines at the same places. Positions are UTF-16 indices, points lie in the box
/// with the origin at its lower left.
///
/// A block belongs to the thread that made it.
class TextBlock {
public:
    explicit TextBlock(const TextBlockRequest &request);
    ~TextBlock();
    TextBlock(const TextBlock &) = delete;
    TextBlock &operator=(const TextBlock &) = delete;

    [[nodiscard]] Size size() const;
    /// The width of the longest line, without the room beside it.
    [[nodiscard]] double textWidth() const;
    [[nodiscard]] int lineCount() const;
    [[nodiscard]] double lineHeight() const;

    /// The insertion point before a position: as high as its line, without a width.
    [[nodiscard]] Rect caretRect(int position) const;
    [[nodiscard]] int positionAt(Point point) const;
    /// One rectangle for each line that the range touches.
    [[nodiscard]] std::vector<Rect> rangeRects(int from, int to) const;

    /// Paints it on a surface that is one unit a pixel, grows upwards, and has the box's lower left at its origin.
    void paint(QPainter &painter, const QColor &color) const;

private:
    struct Lines;
    std::unique_ptr<Lines> m_lines;
};

/// The set text, kept for the next time the same one is wanted on this thread.
[[nodiscard]] std::shared_ptr<const TextBlock> textBlock(const TextBlockRequest &request);

}
