#include "Memory/SensitiveText.h"

#include <QString>
#include <QTextBoundaryFinder>

#include <algorithm>
#include <iterator>

namespace duzedi {

namespace {

constexpr QLatin1String keywords[] = {
    QLatin1String("password"),     QLatin1String("passwd"),        QLatin1String("api_key"),
    QLatin1String("apikey"),       QLatin1String("secret"),        QLatin1String("private key"),
    QLatin1String("access_token"), QLatin1String("refresh_token"), QLatin1String("bearer "),
    QLatin1String("-----begin"),   QLatin1String("sk-"),
};

constexpr int shortestToken = 48;

/// Letters, numbers, and what joins them in keys and addresses.
bool isTokenLike(const QString &text)
{
    qsizetype at = 0;
    int characters = 0;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    for (qsizetype next = finder.toNextBoundary(); next >= 0; at = next, next = finder.toNextBoundary()) {
        const QStringView character = QStringView(text).mid(at, next - at);
        const char32_t first = character.front().isHighSurrogate() && character.size() > 1
            ? QChar::surrogateToUcs4(character[0], character[1])
            : character.front().unicode();
        if (!QChar::isLetter(first) && !QChar::isNumber(first) && !QStringLiteral("-_./+=").contains(character))
            return false;
        ++characters;
    }
    return characters >= shortestToken;
}

}

bool looksSensitive(const QString &text)
{
    const QString trimmed = text.trimmed();
    const QString lower = trimmed.toLower();
    if (std::any_of(std::begin(keywords), std::end(keywords),
                    [&](QLatin1String keyword) { return lower.contains(keyword); }))
        return true;

    const auto isSpace = [](QChar character) { return character.isSpace(); };
    if (std::count_if(trimmed.begin(), trimmed.end(), isSpace) > 1)
        return false;
    QString joined = trimmed;
    joined.removeIf(isSpace);
    return isTokenLike(joined);
}

}
