#include "Editor/TextMode/SelectableText.h"

#include "Text/OCRMarkdownFormatter.h"
#include "Text/RecognizedTextSelection.h"

#include <algorithm>

namespace duzedi {

SelectableText::SelectableText(std::vector<RecognizedTextLine> lines, Size picture)
    : m_lines(std::move(lines))
    , m_scale(recognitionScale(picture))
{
    for (const RecognizedTextLine &line : m_lines)
        m_words.insert(m_words.end(), line.words.begin(), line.words.end());
}

Rect SelectableText::boundsOf(const RecognizedTextItem &word) const
{
    const Rect &box = word.bounds;
    return {box.x / m_scale, box.y / m_scale, box.width / m_scale, box.height / m_scale};
}

const RecognizedTextItem *SelectableText::wordAt(Point point) const
{
    constexpr double reach = 3; // around a word
    const auto word = std::find_if(m_words.rbegin(), m_words.rend(), [&](const RecognizedTextItem &item) {
        return boundsOf(item).insetBy(-reach, -reach).contains(point);
    });
    return word == m_words.rend() ? nullptr : &*word;
}

const RecognizedTextItem *SelectableText::wordNearestTo(Point point) const
{
    // To the box, not to its middle: a Chinese sentence is one long word.
    const auto distanceTo = [&](const RecognizedTextItem &word) {
        const Rect box = boundsOf(word);
        return distance(point,
                        {std::clamp(point.x, box.minX(), box.maxX()), std::clamp(point.y, box.minY(), box.maxY())});
    };
    const auto isNearer = [&](const auto &a, const auto &b) { return distanceTo(a) < distanceTo(b); };
    const auto word = std::min_element(m_words.begin(), m_words.end(), isNearer);
    return word == m_words.end() ? nullptr : &*word;
}

void SelectableText::selectLineOf(const RecognizedTextItem &word)
{
    m_selection = RecognizedTextSelection::lineWordIDs(m_lines[static_cast<std::size_t>(word.lineIndex)]);
}

void SelectableText::selectBetween(const QUuid &first, const QUuid &last)
{
    m_selection = RecognizedTextSelection::rangeWordIDs(first, last, m_words);
}

QString SelectableText::selectedText() const
{
    return RecognizedTextSelection::joinedText(m_lines, m_selection);
}

std::vector<RecognizedTextLine> SelectableText::linesToTranslate() const
{
    return m_selection.isEmpty() ? m_lines : RecognizedTextSelection::selectedLines(m_lines, m_selection);
}

QString SelectableText::textToRead() const
{
    return m_selection.isEmpty() ? OCRMarkdownFormatter::markdown(m_lines) : selectedText();
}

}
