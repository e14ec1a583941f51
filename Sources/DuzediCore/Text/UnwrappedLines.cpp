#include "Text/UnwrappedLines.h"

#include "Text/TextCharacters.h"

#include <algorithm>
#include <functional>

namespace duzedi {

namespace {

/// Whether the second line may go on with the paragraph of the first.
bool areInOneBlock(const RecognizedTextLine &above, const RecognizedTextLine &line)
{
    const double height = std::max(above.bounds.height, line.bounds.height);
    const double step = above.bounds.midY() - line.bounds.midY();
    return step > 0 && step < 2 * height && std::abs(above.bounds.x - line.bounds.x) < 2 * height;
}

/// Whether a line has no room for what begins the next one.
bool isFull(const RecognizedTextLine &line, const RecognizedTextLine &next, double rightEdge)
{
    constexpr double longLine = 10; // times its height; shorter ones are entries of a list
    const double height = line.bounds.height;
    const bool isChinese = isCJK(next.text.front().unicode()); // which is broken anywhere
    const double first = isChinese || next.words.empty() ? height : next.words.front().bounds.width;
    const double space = 0.5 * height;
    return line.bounds.width > longLine * height && line.bounds.maxX() + space + first > rightEdge;
}

}

void appendLine(QString &paragraph, const QString &line)
{
    const auto isCJKUnit = [](QChar character) { return isCJK(character.unicode()); };
    if (!paragraph.isEmpty() && !(isCJKUnit(paragraph.back()) && isCJKUnit(line.front())))
        paragraph += u' ';
    paragraph += line;
}

QStringList unwrappedLines(std::span<const RecognizedTextLine> lines)
{
    QStringList result;
    for (auto first = lines.begin(); first != lines.end();) {
        auto end = std::adjacent_find(first, lines.end(), std::not_fn(areInOneBlock));
        end = end == lines.end() ? end : std::next(end);
        const auto widest = std::max_element(
            first, end, [](const auto &a, const auto &b) { return a.bounds.maxX() < b.bounds.maxX(); });
        QString text = first->text;
        for (auto line = std::next(first); line != end; ++line) {
            if (!isFull(*std::prev(line), *line, widest->bounds.maxX()))
                result << std::exchange(text, {});
            appendLine(text, line->text);
        }
        result << text;
        first = end;
    }
    return result;
}

}
