#include "Text/RecognizedTextSelection.h"

#include <QStringList>

#include <algorithm>

namespace duzedi::RecognizedTextSelection {

QString joinedText(std::span<const RecognizedTextLine> lines, const QSet<QUuid> &selectedWordIDs)
{
    QStringList selectedLines;
    for (const RecognizedTextLine &line : lines) {
        QStringList words;
        for (const RecognizedTextItem &word : line.words) {
            if (selectedWordIDs.contains(word.id))
                words << word.text;
        }
        if (!words.isEmpty())
            selectedLines << words.join(u' ');
    }
    return selectedLines.join(u'\n');
}

QSet<QUuid> lineWordIDs(const RecognizedTextLine &line)
{
    QSet<QUuid> ids;
    for (const RecognizedTextItem &word : line.words)
        ids << word.id;
    return ids;
}

QSet<QUuid> rangeWordIDs(const QUuid &from, const QUuid &to, std::span<const RecognizedTextItem> words)
{
    const auto find = [&](const QUuid &id) {
        return std::find_if(words.begin(), words.end(), [&](const auto &word) { return word.id == id; });
    };
    auto first = find(from);
    auto last = find(to);
    if (first == words.end() || last == words.end())
        return {};
    if (last < first)
        std::swap(first, last);
    QSet<QUuid> ids;
    for (auto word = first; word <= last; ++word)
        ids << word->id;
    return ids;
}

}
