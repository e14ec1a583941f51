#include "Exports/MarkdownNote.h"

#include "Memory/VisualMemoryItem.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QFileInfo>
#include <QRegularExpression>

namespace duzedi {

namespace {

/// A YAML text in double quotes, on one line whatever is in it.
QString quoted(const QString &text)
{
    QString yaml = QStringLiteral("\"");
    for (const QChar character : text) {
        if (character == u'"' || character == u'\\')
            yaml += QLatin1Char('\\') + character;
        else if (character.isPrint() && character.category() != QChar::Separator_Line
                 && character.category() != QChar::Separator_Paragraph)
            yaml += character;
        else if (character.isSurrogate())
            yaml += character;
        else
            yaml += QStringLiteral("\\u%1").arg(character.unicode(), 4, 16, QLatin1Char('0'));
    }
    return yaml + QLatin1Char('"');
}

QString field(const char *name, const std::optional<QString> &value)
{
    return value && !value->isEmpty() ? QLatin1String(name) + QStringLiteral(": ") + quoted(*value) + QLatin1Char('\n')
                                      : QString();
}

QString tagList(const QStringList &tags)
{
    QString list;
    for (const QString &tag : tags)
        list += QStringLiteral("  - ") + quoted(tag.simplified().replace(QLatin1Char(' '), QLatin1Char('-')))
            + QLatin1Char('\n');
    return list.isEmpty() ? QString() : QStringLiteral("tags:\n") + list;
}

QString frontMatter(const VisualMemoryItem &item)
{
    const auto url = item.sourceURL ? std::optional(item.sourceURL->toString(QUrl::FullyEncoded)) : std::nullopt;
    return QStringLiteral("---\n") + field("title", item.summary) + QStringLiteral("created: ")
        + item.createdAt.toDateTime().toLocalTime().toString(Qt::ISODate) + QLatin1Char('\n')
        + field("app", item.sourceApp) + field("window", item.sourceWindow) + field("url", url)
        + tagList(item.visibleTags()) + QStringLiteral("---\n");
}

/// A block that shows the text as it stands. Its fence is longer than any that the text itself holds.
QString verbatimBlock(const QString &text)
{
    qsizetype longest = 2;
    static const QRegularExpression fences(QStringLiteral("`+"));
    for (auto match = fences.globalMatch(text); match.hasNext();)
        longest = qMax(longest, match.next().capturedLength());
    const QString fence(longest + 1, QLatin1Char('`'));
    return fence + QStringLiteral("text\n") + text + QLatin1Char('\n') + fence + QLatin1Char('\n');
}

QString section(L10nKey title, const QString &content)
{
    if (content.trimmed().isEmpty())
        return {};
    return QStringLiteral("\n## ") + text(title) + QStringLiteral("\n\n") + verbatimBlock(content);
}

}

QString markdownNote(const VisualMemoryItem &item, const QString &asset)
{
    QString note = frontMatter(item);
    if (!asset.isEmpty())
        note += QStringLiteral("\n![](%1)\n").arg(QString::fromLatin1(QUrl::toPercentEncoding(asset, "/")));
    const bool isText = item.kind == ExportKind::clipboardText;
    return note + section(L10nKey::visualMemoryContextSection, item.contextText)
        + section(isText ? L10nKey::visualMemoryTextSection : L10nKey::visualMemoryOCRSection, item.ocrText);
}

QString markdownNoteName(const VisualMemoryItem &item)
{
    // Also what has a meaning in links between notes.
    static const QRegularExpression forbidden(QStringLiteral(R"([\x00-\x1f\x7f/\\:*?"<>|#^\[\]]+)"));
    constexpr int longest = 60; // at most 240 bytes
    QString name = QString(item.summary).replace(forbidden, QStringLiteral(" ")).simplified().left(longest);
    static const QRegularExpression edges(QStringLiteral(R"(^[. ]+|[. ]+$)"));
    name.remove(edges);
    return name.isEmpty() ? QFileInfo(item.url.toLocalFile()).completeBaseName() : name;
}

}
