#include "Memory/VisualMemorySummaryTagger.h"

#include "Memory/ClipboardTextClassifier.h"
#include "Memory/TextMatching.h"

#include <QRegularExpression>
#include <QTextBoundaryFinder>

#include <algorithm>

namespace duzedi::VisualMemorySummaryTagger {

namespace {

constexpr int longestSummary = 86;
constexpr int mostTags = 8;

struct Topic {
    const char *tag;
    QStringList keywords; // also inside of other words
};

const std::vector<Topic> &topics()
{
    static const std::vector<Topic> list{
        {"code",
         {"github", "cursor", "xcode", "vscode", "terminal", "swift", "function", "class ", "struct ", "import "}},
        {"error", {"error", "failed", "exception", "timeout", "crash", "失败", "错误", "异常"}},
        {"design", {"figma", "sketch", "design", "prototype", "wireframe", "layout", "ui", "ux"}},
        {"dashboard", {"dashboard", "analytics", "metric", "chart", "report", "grafana", "stripe"}},
        {"ai", {"chatgpt", "openai", "claude", "cursor", "prompt", "agent"}},
        {"payment", {"stripe", "payment", "checkout", "invoice", "billing", "webhook"}},
        {"backend", {"api", "server", "database", "postgres", "redis", "webhook", "backend"}},
        {"pricing", {"pricing", "price", "plan", "subscription", "upgrade"}},
        {"research", {"docs", "documentation", "paper", "research", "article", "论文"}},
    };
    return list;
}

struct KindTexts {
    ExportKind kind;
    QStringList tags;
    const char *summary; // when nothing better is found
};

const KindTexts &textsOf(ExportKind kind)
{
    static const std::vector<KindTexts> list{
        {ExportKind::screenshot, {"screenshot"}, "Screenshot"},
        {ExportKind::zivudev, {"zivudev", "context"}, "Zivudev"},
        {ExportKind::longshot, {"longshot"}, "Long screenshot"},
        {ExportKind::gif, {"gif"}, "GIF recording"},
        {ExportKind::clipboardText, {"clipboard", "text"}, "Copied text"},
        {ExportKind::clipboardImage, {"clipboard", "image"}, "Copied image"},
        {ExportKind::videoMP4, {"video", "recording"}, "MP4 video recording"},
        {ExportKind::videoMOV, {"video", "recording"}, "MOV video recording"},
    };
    return *std::find_if(list.begin(), list.end(), [&](const KindTexts &texts) { return texts.kind == kind; });
}

const QStringList relativeTimes{"分钟前",    "小时前",   "天前",     "秒前",    "just now", "minutes ago", "minute ago",
                                "hours ago", "hour ago", "days ago", "day ago", "分前",     "時間前",      "日前"};
const QStringList controlLabels{"ok",         "cancel", "copy", "save", "delete", "open", "done",
                                "确定",       "取消",   "复制", "保存", "删除",   "打开", "完成",
                                "キャンセル", "コピー", "削除", "開く", "完了"};
const QStringList uselessFileTitles{"screenshot ", "screen shot ", "clipboard image", "clipboard text"};

/// Characters as people count them.
qsizetype characterCount(const QString &text, qsizetype limit)
{
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    qsizetype count = 0;
    while (count < limit && finder.toNextBoundary() >= 0)
        ++count;
    return count;
}

QString shortened(const QString &text)
{
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    for (int i = 0; i < longestSummary; ++i) {
        if (finder.toNextBoundary() < 0)
            return text;
    }
    return text.left(finder.position());
}

bool containsCJKText(const QString &text)
{
    return std::any_of(text.begin(), text.end(), [](QChar c) {
        const char16_t code = c.unicode();
        return (code >= 0x3040 && code <= 0x30FF) || (code >= 0x3400 && code <= 0x9FFF)
            || (code >= 0xF900 && code <= 0xFAFF);
    });
}

bool containsAnyOf(const QString &text, const QStringList &words)
{
    return std::any_of(words.begin(), words.end(), [&](const QString &word) { return text.contains(word); });
}

/// Whether a piece of text says something about the whole, unlike a heading, a time or a button.
bool isContent(const QString &line, const QStringList &excluded)
{
    const QString lower = line.toLower();
    if (line.isEmpty() || excluded.contains(lower) || lower.startsWith(u'#') || containsAnyOf(lower, relativeTimes)
        || controlLabels.contains(lower))
        return false;
    const qsizetype length = characterCount(line, 8);
    return length >= 8 || (length >= 4 && containsCJKText(line));
}

QString bestContentLine(const QString &text, const QStringList &excludedNames)
{
    static const QRegularExpression sentenceEnd(QStringLiteral("[.。!?！？\\n]"));
    QStringList excluded;
    for (const QString &name : excludedNames)
        excluded.append(name.toLower());
    for (const QString &piece : text.split(sentenceEnd)) {
        if (const QString line = piece.simplified(); isContent(line, excluded))
            return line;
    }
    return {};
}

QString usefulFileTitle(const QString &fileName)
{
    QString title = fileName.left(fileName.lastIndexOf(u'.') > 0 ? fileName.lastIndexOf(u'.') : -1);
    title = title.replace(u'_', u' ').replace(u'-', u' ').simplified();
    const QString lower = title.toLower();
    const bool isUseless = std::any_of(uselessFileTitles.begin(), uselessFileTitles.end(),
                                       [&](const QString &start) { return lower.startsWith(start); });
    return isUseless ? QString() : title;
}

QString summaryOfCopiedText(const QString &text, const QStringList &excludedNames)
{
    switch (ClipboardTextClassifier::classify(text)) {
    case ClipboardContentKind::codeSnippet:
        for (const QString &line : text.split(u'\n')) {
            if (const QString content = line.simplified(); !content.isEmpty())
                return shortened(content);
        }
        return {};
    case ClipboardContentKind::link: {
        const QUrl url = ClipboardTextClassifier::primaryURL(text).value_or(QUrl());
        return url.host().isEmpty() ? url.toString() : url.host();
    }
    default:
        return shortened(bestContentLine(text, excludedNames));
    }
}

}

QString makeSummary(const Subject &subject)
{
    const QString program = subject.source.appName.value_or(QString()).simplified();
    const QString window = subject.source.windowTitle.value_or(QString()).simplified();
    if (subject.kind == ExportKind::clipboardText) {
        if (const QString summary = summaryOfCopiedText(subject.ocrText.trimmed(), {program, window});
            !summary.isEmpty())
            return summary;
    }
    const bool isWindowTelling = program.isEmpty() || !equalsIgnoringCase(program, window);
    for (const QString &candidate : {bestContentLine(subject.ocrText, {program, window}),
                                     isWindowTelling ? window : QString(), usefulFileTitle(subject.fileName)}) {
        if (!candidate.isEmpty())
            return shortened(candidate);
    }
    return QString::fromLatin1(textsOf(subject.kind).summary);
}

QStringList makeTags(const Subject &subject)
{
    const VisualMemorySource &source = subject.source;
    const QString program = source.appName.value_or(QString());
    const QString corpus = QStringList{subject.fileName, subject.ocrText, program,
                                       source.windowTitle.value_or(QString()), source.url.value_or(QUrl()).toString()}
                               .join(u' ')
                               .toLower();

    QStringList tags;
    for (const Topic &topic : topics()) {
        if (containsAnyOf(corpus, topic.keywords))
            tags.append(QString::fromLatin1(topic.tag));
    }
    if (subject.kind == ExportKind::clipboardText) {
        const ClipboardContentKind content = ClipboardTextClassifier::classify(subject.ocrText);
        if (content == ClipboardContentKind::link)
            tags.append(QStringLiteral("link"));
        else if (content == ClipboardContentKind::codeSnippet)
            tags += {QStringLiteral("code"), QStringLiteral("snippet")};
    }
    if (!program.isEmpty())
        tags.append(program.toLower().replace(u' ', u'-'));
    tags += textsOf(subject.kind).tags;
    tags.removeDuplicates();
    return tags.mid(0, mostTags);
}

}
