#include "Memory/ClipboardTextClassifier.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

namespace duzedi::ClipboardTextClassifier {

namespace {

constexpr const char *codeMarkers[] = {"import ", "function ", "class ",     "struct ", "enum ",
                                       "const ",  "let ",      "var ",       "return ", "select ",
                                       "from ",   "where ",    "interface ", "public ", "private "};
const QString codeSymbols = QStringLiteral("{}[]();=<>");

bool isWebAddress(const QUrl &url)
{
    const QString scheme = url.scheme().toLower();
    return url.isValid() && (scheme == u"http" || scheme == u"https") && !url.host().isEmpty();
}

bool isEnclosed(const QString &text, QChar opening, QChar closing)
{
    return text.startsWith(opening) && text.endsWith(closing);
}

bool looksLikeCode(const QString &text)
{
    const QString lower = text.toLower();
    if (std::any_of(std::begin(codeMarkers), std::end(codeMarkers),
                    [&](const char *marker) { return lower.contains(QLatin1String(marker)); }))
        return true;

    static const QRegularExpression newline(QStringLiteral("[\\n\\r\\v\\f\\x{85}\\x{2028}\\x{2029}]"));
    const QStringList lines = text.split(newline);
    const auto filled =
        std::count_if(lines.begin(), lines.end(), [](const QString &line) { return !line.trimmed().isEmpty(); });
    const auto symbols = std::count_if(text.begin(), text.end(), [](QChar c) { return codeSymbols.contains(c); });
    if (filled >= 2 && symbols > 2)
        return true;

    const QString content = text.trimmed();
    return isEnclosed(content, u'{', u'}') || isEnclosed(content, u'[', u']');
}

}

std::optional<QUrl> primaryURL(const QString &text)
{
    const QString content = text.trimmed();
    if (const QUrl whole(content, QUrl::StrictMode); isWebAddress(whole))
        return whole;

    // The marks that end a sentence, and what was opened before the address, don't belong to it.
    static const QRegularExpression address(
        QStringLiteral("\\b((?:https?|ftp)://|www\\.)[^\\s<>\"]*[^\\s<>\"'.,:;!?()\\[\\]{}]"
                       "|\\b[\\w.+-]+@[\\w-]+(?:\\.[\\w-]+)+"),
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
    const auto match = address.match(text);
    if (!match.hasMatch())
        return std::nullopt;
    const QString found = match.captured();
    if (match.capturedLength(1) == 0)
        return QUrl(QStringLiteral("mailto:") + found);
    return QUrl(match.captured(1).endsWith(u'/') ? found : QStringLiteral("http://") + found);
}

ClipboardContentKind classify(const QString &text)
{
    const QString content = text.trimmed();
    if (content.isEmpty())
        return ClipboardContentKind::plainText;
    if (primaryURL(content) && content.simplified().count(u' ') < 2)
        return ClipboardContentKind::link;
    return looksLikeCode(content) ? ClipboardContentKind::codeSnippet : ClipboardContentKind::plainText;
}

}
