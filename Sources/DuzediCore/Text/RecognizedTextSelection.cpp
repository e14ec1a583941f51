#include "Text/RecognizedTextSelection.h"

#include <QStringList>

#include <algorithm>

namespace duzedi::RecognizedTextSelection {

std::vector<RecognizedTextLine> selectedLines(std::span<const RecognizedTextLine> lines,
                                              const QSet<QUuid> &selectedWordIDs)
{
    std::vector<RecognizedTextLine> selected;
    for (RecognizedTextLine line : lines) {
        std::erase_if(line.words, [&](const RecognizedTextItem &word) { return !selectedWordIDs.contains(word.id); });
        QStringList words;
        for (const RecognizedTextItem &word : line.words)
            words << word.text;
        line.text = words.join(u' ');
        if (!words.isEmpty())
            selected.push_back(std::move(line));
    }
    return selected;
}

QString joinedText(std::span<const RecognizedTextLine> lines, const QSet<QUuid> &selectedWordIDs)
{
    QStringList texts;
    for (const RecognizedTextLine &line : selectedLines(lines, selectedWordIDs))
        texts << line.text;
    return texts.join(u'\n');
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
