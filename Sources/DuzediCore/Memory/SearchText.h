#pragma once

#include <QString>

namespace duzedi {

/// A growing text in the form in which searching compares: lower case, accents composed.
/// Kept for reuse, since a search builds one for each of thousands of items while the user types.
class SearchText {
public:
    void clear() { m_text.resize(0); }
    void append(QStringView text);
    /// As `append`, after one space.
    void appendWord(QStringView text);

    /// Whether the text holds a query, which has the same form.
    [[nodiscard]] bool contains(const QString &query) const;

    /// The form of a single text.
    static QString of(const QString &text);

private:
    QString m_text;
};

}
