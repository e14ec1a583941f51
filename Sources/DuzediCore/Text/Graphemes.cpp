#include "Text/Graphemes.h"

#include <QTextBoundaryFinder>

namespace duzedi {

qsizetype characterCount(const QString &text)
{
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    qsizetype count = 0;
    while (finder.toNextBoundary() != -1)
        ++count;
    return count;
}

QString firstCharacters(const QString &text, qsizetype count)
{
    if (text.size() <= count)
        return text;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    qsizetype end = 0;
    for (; count > 0 && end != -1; --count)
        end = finder.toNextBoundary();
    return end == -1 ? text : text.left(end);
}

}
