#include "Text/OCRTextPostprocessor.h"

#include "Text/TextCharacters.h"
#include "Text/TextColumns.h"

#include <QSet>

#include <algorithm>
#include <iterator>

namespace duzedi::OCRTextPostprocessor {

namespace {

/// Short words that interfaces are full of; other lines of one or two letters are mostly icons.
bool isTrustedShortTerm(const QString &term)
{
    static const QSet<QString> terms{QStringLiteral("ai"),  QStringLiteral("api"), QStringLiteral("ax"),
                                     QStringLiteral("css"), QStringLiteral("dom"), QStringLiteral("html"),
                                     QStringLiteral("js"),  QStringLiteral("ocr"), QStringLiteral("ui"),
                                     QStringLiteral("url"), QStringLiteral("ux")};
    return terms.contains(term);
}

struct Characters {
    QString compact; // without spaces
    int visible = 0;
    int meaningful = 0; // letters and digits
    bool areAllCJK = true;
};

Characters charactersOf(const QString &text)
{
    Characters characters;
    for (const char32_t character : text.toUcs4()) {
        if (QChar::isSpace(character))
            continue;
        characters.compact += QChar::fromUcs4(character);
        ++characters.visible;
        characters.meaningful += isAlphanumeric(character) || isCJK(character);
        characters.areAllCJK = characters.areAllCJK && isCJK(character);
    }
    return characters;
}

double minimumHeight(Size imageSize)
{
    return std::clamp(std::max(imageSize.width, imageSize.height) * 0.004, 6.0, 14.0);
}

bool areInOneRow(const Rect &a, const Rect &b)
{
    const double tolerance = std::max({12.0, a.height, b.height}) * 0.55;
    return std::abs(a.midY() - b.midY()) <= tolerance;
}

/// Rows from the top, each from the left. "In one row" isn't transitive, so no order to sort by: each row is what
/// lies beside its highest line.
void sortForReading(std::vector<RecognizedTextLine> &lines)
{
    std::stable_sort(lines.begin(), lines.end(),
                     [](const auto &a, const auto &b) { return a.bounds.maxY() > b.bounds.maxY(); });
    for (auto row = lines.begin(); row != lines.end();) {
        const Rect highest = row->bounds;
        const auto end = std::stable_partition(row, lines.end(),
                                               [&](const auto &line) { return areInOneRow(highest, line.bounds); });
        std::stable_sort(row, end, [](const auto &a, const auto &b) { return a.bounds.x < b.bounds.x; });
        row = end;
    }
}

void number(std::vector<RecognizedTextLine> &lines)
{
    int index = 0;
    int order = 0;
    for (RecognizedTextLine &line : lines) {
        line.index = index++;
        for (RecognizedTextItem &word : line.words) {
            word.lineIndex = line.index;
            word.order = order++;
        }
    }
}

}

std::vector<RecognizedTextLine> cleanedLines(std::vector<RecognizedTextLine> lines, Size imageSize)
{
    std::erase_if(lines, [&](const auto &line) { return !shouldKeepLine(line, imageSize); });
    std::vector<RecognizedTextLine> ordered;
    for (std::vector<RecognizedTextLine> &column : textColumns(lines)) {
        sortForReading(column);
        std::move(column.begin(), column.end(), std::back_inserter(ordered));
    }
    number(ordered);
    return ordered;
}

bool shouldKeepLine(const RecognizedTextLine &line, Size imageSize)
{
    const Characters characters = charactersOf(line.text);
    if (characters.meaningful == 0 || line.confidence < 0.22F)
        return false;

    const bool isTrusted = isTrustedShortTerm(characters.compact.toLower());
    const bool isChineseWord = characters.visible == 2 && characters.areAllCJK && line.confidence >= 0.75F;
    if (characters.meaningful <= 2 && !isTrusted && !isChineseWord)
        return false;

    const int symbols = characters.visible - characters.meaningful;
    if (characters.meaningful < 4 && symbols > 0.45 * characters.visible)
        return false;

    const double height = line.bounds.height;
    return height <= 0 || height >= minimumHeight(imageSize) || characters.meaningful > 5 || isTrusted;
}

}
