#include "Context/ContextLines.h"

#include "Text/Graphemes.h"
#include "Text/TextCharacters.h"

#include <QRegularExpression>
#include <QSet>

#include <algorithm>

namespace duzedi::ContextLines {

namespace {

constexpr QChar wideColon(0xff1a);

/// Scripts whose accents don't make another word. Elsewhere a mark is a sound: か and が differ.
bool hasMereAccents(char32_t letter)
{
    const auto script = QChar::script(letter);
    return script == QChar::Script_Latin || script == QChar::Script_Greek || script == QChar::Script_Cyrillic;
}

QString withoutAccents(const QString &text)
{
    QString result;
    bool dropsMarks = false;
    for (const char32_t character : text.normalized(QString::NormalizationForm_D).toUcs4()) {
        if (!QChar::isMark(character))
            dropsMarks = hasMereAccents(character);
        else if (dropsMarks)
            continue;
        result += QChar::fromUcs4(character);
    }
    return result.normalized(QString::NormalizationForm_C);
}

QString inUsualWidth(const QString &text)
{
    QString result;
    for (const QChar character : text) {
        const auto tag = character.decompositionTag();
        if (tag == QChar::Wide || tag == QChar::Narrow)
            result += character.decomposition();
        else
            result += character;
    }
    return result;
}

qsizetype wordCount(const QString &line)
{
    return line.split(u' ', Qt::SkipEmptyParts).size();
}

bool isContinuation(const QString &line)
{
    return characterCount(line) <= 32 && wordCount(line) <= 3;
}

bool endsWithColon(const QString &line)
{
    return line.endsWith(u':') || line.endsWith(wideColon);
}

/// The first that may end a label: not the ones in 10:30 and https://…
qsizetype findColon(const QString &line)
{
    static const QRegularExpression colon(QStringLiteral(":(?!//|(?<=\\d:)\\d)"));
    return line.indexOf(colon);
}

qsizetype semanticScalarCount(const QString &line)
{
    const auto scalars = line.toUcs4();
    return std::count_if(scalars.begin(), scalars.end(),
                         [](char32_t scalar) { return isAlphanumeric(scalar) || isCJK(scalar); });
}

QString joinParagraph(const QStringList &lines)
{
    QString result = lines.value(0);
    for (const QString &line : lines.mid(1)) {
        const bool isWithoutSpaces = isCJK(result.back().unicode()) && isCJK(line.front().unicode());
        result += isWithoutSpaces ? line : u' ' + line;
    }
    return result;
}

/// Takes all lines and leaves the list empty.
void flush(QStringList &lines, QStringList &blocks, QString (*join)(const QStringList &))
{
    if (!lines.isEmpty())
        blocks += join(std::exchange(lines, {}));
}

}

QString comparisonKey(const QString &line)
{
    return withoutAccents(inUsualWidth(line).toCaseFolded()).simplified();
}

bool isMainText(const QString &line)
{
    return characterCount(line) > 40 || wordCount(line) > 3 || semanticScalarCount(line) > 11 || endsWithColon(line)
        || markdownHeading(line);
}

std::optional<Heading> markdownHeading(const QString &line)
{
    if (endsWithColon(line)) {
        const QString title = line.chopped(1).trimmed();
        return title.isEmpty() ? std::nullopt : std::optional(Heading{title, std::nullopt});
    }
    const qsizetype wide = line.indexOf(wideColon);
    const qsizetype colon = wide == -1 ? findColon(line) : wide;
    if (colon == -1)
        return std::nullopt;
    const QString label = line.left(colon).trimmed();
    if (label.isEmpty() || characterCount(label) > 24)
        return std::nullopt;
    const QString value = line.mid(colon + 1).trimmed();
    return Heading{label, value.isEmpty() ? std::nullopt : std::optional(value)};
}

QStringList mainTextLines(const QStringList &lines, const QString &titleKey)
{
    QStringList result;
    QSet<QString> taken;
    bool continuesList = false;
    for (const QString &line : lines) {
        const QString key = comparisonKey(line);
        if (key == titleKey)
            continue;
        const bool isNew = !taken.contains(key);
        if (isMainText(line)) {
            if (!isNew)
                continue;
            const auto heading = markdownHeading(line);
            continuesList = heading && heading->remainder;
        } else {
            continuesList = continuesList && isContinuation(line);
            if (!continuesList || !isNew)
                continue;
        }
        taken.insert(key);
        result += line;
    }
    return result;
}

QString markdownMainText(const QStringList &lines)
{
    QStringList blocks;
    QStringList paragraph;
    QStringList items;
    const auto endParagraph = [&] { flush(paragraph, blocks, joinParagraph); };
    const auto endItems = [&] { flush(items, blocks, [](const QStringList &list) { return list.join(u'\n'); }); };
    bool continuesList = false;
    for (const QString &line : lines) {
        if (const auto heading = markdownHeading(line)) {
            endParagraph();
            endItems();
            blocks += QStringLiteral("### ") + heading->title;
            continuesList = heading->remainder.has_value();
            if (continuesList)
                items += QStringLiteral("- ") + *heading->remainder;
        } else if (continuesList && isContinuation(line)) {
            items += QStringLiteral("- ") + line;
        } else {
            endItems();
            paragraph += line;
            continuesList = false;
        }
    }
    endParagraph();
    endItems();
    return blocks.join(QStringLiteral("\n\n"));
}

}
