#pragma once

#include "Text/RecognizedText.h"

#include <QSet>

namespace duzedi {

/// The recognised text of a picture, and what is selected of it. Points and boxes are in pixels of that picture.
class SelectableText {
public:
    SelectableText() = default;
    SelectableText(std::vector<RecognizedTextLine> lines, Size picture);

    [[nodiscard]] const std::vector<RecognizedTextItem> &words() const { return m_words; }
    [[nodiscard]] Rect boundsOf(const RecognizedTextItem &word) const;

    [[nodiscard]] const RecognizedTextItem *wordAt(Point point) const;
    [[nodiscard]] const RecognizedTextItem *wordNearestTo(Point point) const;

    void select(const RecognizedTextItem &word) { m_selection = {word.id}; }
    void selectLineOf(const RecognizedTextItem &word);
    void selectBetween(const QUuid &first, const QUuid &last);
    void clearSelection() { m_selection.clear(); }

    [[nodiscard]] bool isSelected(const RecognizedTextItem &word) const { return m_selection.contains(word.id); }
    /// Empty when nothing is selected.
    [[nodiscard]] QString selectedText() const;
    /// What is selected, or else everything.
    [[nodiscard]] std::vector<RecognizedTextLine> linesToTranslate() const;
    /// The selected text, or else all of it as Markdown.
    [[nodiscard]] QString textToRead() const;

private:
    std::vector<RecognizedTextLine> m_lines;
    std::vector<RecognizedTextItem> m_words; // of all lines, in reading order
    QSet<QUuid> m_selection;
    double m_scale = 1; // of the boxes
};

}
