#include "Context/SuperScreenshotContextFormatter.h"

#include "Context/ContextLines.h"
#include "Text/Graphemes.h"
#include "Text/TextCharacters.h"

#include <QRegularExpression>
#include <QSet>

#include <algorithm>

namespace duzedi::SuperScreenshotContextFormatter {

namespace {

using namespace ContextLines;

const QString blankLine = QStringLiteral("\n\n");

/// Without the bullets and dashes around it.
QString normalizedLine(const QString &line)
{
    static const QRegularExpression decoration(QStringLiteral("^[-\u2022\u00b7* ]+|[-\u2022\u00b7* ]+$"));
    return line.simplified().remove(decoration);
}

bool isNoise(const QString &line)
{
    const auto scalars = line.toUcs4();
    return std::none_of(scalars.begin(), scalars.end(), isAlphanumeric);
}

QStringList readableLines(const QString &text)
{
    static const QRegularExpression newline(QStringLiteral("[\\n-\\r\u0085\u2028\u2029]"));
    QStringList result;
    QSet<QString> taken;
    for (const QString &raw : text.split(newline, Qt::SkipEmptyParts)) {
        const QString line = normalizedLine(raw);
        if (characterCount(line) < 2 || isNoise(line))
            continue;
        const QString key = comparisonKey(line);
        if (taken.contains(key))
            continue;
        taken.insert(key);
        result += line;
    }
    return result;
}

QSet<QString> keysOf(const QStringList &lines)
{
    QSet<QString> keys;
    for (const QString &line : lines)
        keys.insert(comparisonKey(line));
    return keys;
}

QString sourceLines(const Subject &subject)
{
    const BrowserCaptureMetadata browser = subject.browser.value_or(BrowserCaptureMetadata{});
    QStringList lines;
    if (const auto url = browser.url ? browser.url : subject.sourceURL)
        lines += QStringLiteral("- URL: ") + QString::fromLatin1(url->toEncoded());
    const QString page = normalizedLine(browser.title.value_or(QString()));
    if (!page.isEmpty() && comparisonKey(page) != comparisonKey(subject.title))
        lines += QStringLiteral("- Page Title: ") + page;
    return lines.join(u'\n');
}

/// Labels that are neither content nor the title.
QStringList labels(const QStringList &lines, QSet<QString> &taken)
{
    QStringList result;
    for (const QString &line : lines) {
        const QString key = comparisonKey(line);
        if (isMainText(line) || taken.contains(key))
            continue;
        taken.insert(key);
        result += QStringLiteral("- ") + line;
    }
    return result;
}

}

QString format(const Subject &subject)
{
    const QString titleKey = comparisonKey(subject.title);
    const QStringList told = readableLines(subject.accessibilityText);
    const QStringList content = mainTextLines(told, titleKey);
    QSet<QString> taken = keysOf(content);
    taken.insert(titleKey);
    const QStringList uiText = labels(told, taken);

    taken += keysOf(told);
    QStringList onlySeen = readableLines(subject.ocrText);
    onlySeen.removeIf([&](const QString &line) { return taken.contains(comparisonKey(line)); });

    // On one line, or a page could write sections of its own.
    static const QRegularExpression newlines(QStringLiteral("[\\n-\\r\u0085\u2028\u2029]+"));
    QStringList sections{QStringLiteral("# ") + QString(subject.title).replace(newlines, QStringLiteral(" "))};
    const auto add = [&](const char *heading, const QString &text) {
        if (!text.isEmpty())
            sections += QLatin1String(heading) + blankLine + text;
    };
    add("## Source", sourceLines(subject));
    add("## Main Text", markdownMainText(content));
    add("## UI Text", uiText.join(u'\n'));
    add("## OCR Fallback", markdownMainText(onlySeen));
    return sections.join(blankLine);
}

}
