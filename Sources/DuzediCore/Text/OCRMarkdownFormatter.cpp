#include "Text/OCRMarkdownFormatter.h"

#include "Text/UnwrappedLines.h"

#include <QSet>
#include <QStringList>
#include <QTextBoundaryFinder>

#include <algorithm>

namespace duzedi::OCRMarkdownFormatter {

namespace {

bool hasAtMost(int count, const QString &text)
{
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, text);
    while (count-- >= 0) {
        if (characters.toNextBoundary() < 0)
            return true;
    }
    return false;
}

std::optional<QString> headingText(const QString &text)
{
    constexpr int longestHeading = 48;
    const bool endsInColon = text.endsWith(u':') || text.endsWith(QChar(0xff1a));
    if (!endsInColon || !hasAtMost(longestHeading, text))
        return std::nullopt;
    const QString heading = text.chopped(1).trimmed();
    return heading.isEmpty() ? std::nullopt : std::optional(heading);
}

std::optional<QString> bulletText(const QString &text)
{
    // The third is a bullet as the networks read it.
    for (const QStringView bullet : {u"- ", u"\u2022 ", u"\u00b7 ", u"* "}) {
        if (text.startsWith(bullet))
            return QStringLiteral("- ") + text.mid(bullet.size()).trimmed();
    }
    return std::nullopt;
}

/// Whether so much room lies between two lines that a new paragraph begins, or the second is in another column.
bool areApart(const Rect &above, const Rect &below)
{
    const double gap = above.minY() - below.maxY();
    return below.minY() > above.maxY() || gap > std::max(22.0, 1.15 * std::max(above.height, below.height));
}

}

QString markdown(std::span<const RecognizedTextLine> lines)
{
    QSet<QString> seen;
    QStringList blocks;
    QString paragraph;
    QStringList list;
    const auto closeParagraph = [&] {
        if (!paragraph.isEmpty())
            blocks << std::exchange(paragraph, {});
    };
    const auto closeList = [&] {
        if (!list.isEmpty())
            blocks << std::exchange(list, {}).join(u'\n');
    };

    std::optional<Rect> previous;
    for (const RecognizedTextLine &line : lines) {
        const QString text = line.text.simplified();
        const QString key = text.toLower();
        if (text.isEmpty() || seen.contains(key))
            continue;
        seen << key;

        if (const auto heading = headingText(text)) {
            closeParagraph();
            closeList();
            blocks << QStringLiteral("## ") + *heading;
        } else if (const auto item = bulletText(text)) {
            closeParagraph();
            list << *item;
        } else {
            closeList();
            if (previous && areApart(*previous, line.bounds))
                closeParagraph();
            appendLine(paragraph, text);
        }
        previous = line.bounds;
    }
    closeParagraph();
    closeList();
    return blocks.join(QStringLiteral("\n\n"));
}

}
