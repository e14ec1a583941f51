#pragma once

#include <QStringList>

#include <optional>

/// The rules by which lines of a window's text become a readable document.
namespace duzedi::ContextLines {

/// Equal for lines that people take for the same: case, accents, width and spacing don't count.
[[nodiscard]] QString comparisonKey(const QString &line);

/// Whether a line reads like content, not like the label of a button.
[[nodiscard]] bool isMainText(const QString &line);

/// "Label: value", or "Label:" alone.
struct Heading {
    QString title;
    std::optional<QString> remainder;
};
[[nodiscard]] std::optional<Heading> markdownHeading(const QString &line);

/// The content among a window's lines, each once, without the title.
[[nodiscard]] QStringList mainTextLines(const QStringList &lines, const QString &titleKey);
/// Lines as headings, lists and paragraphs.
[[nodiscard]] QString markdownMainText(const QStringList &lines);

}
