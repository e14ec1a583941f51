#include "Updates/AppVersion.h"

#include <QStringView>

#include <algorithm>
#include <compare>

namespace duzedi {

namespace {

QString normalized(const QString &text)
{
    const QString trimmed = text.trimmed();
    return trimmed.startsWith(u'v', Qt::CaseInsensitive) ? trimmed.mid(1) : trimmed;
}

bool isDigit(QChar character)
{
    return character >= u'0' && character <= u'9';
}

/// Takes the number at the start, which may have any length, without its leading zeros.
QStringView takeNumber(QStringView &text)
{
    const auto *const end = std::find_if_not(text.begin(), text.end(), isDigit);
    QStringView number = text.first(end - text.begin());
    text = text.sliced(number.size());
    while (number.startsWith(u'0'))
        number = number.sliced(1);
    return number;
}

std::strong_ordering compareNumbers(QStringView a, QStringView b)
{
    return a.size() != b.size() ? a.size() <=> b.size() : a.compare(b) <=> 0;
}

std::strong_ordering compare(QStringView a, QStringView b)
{
    while (!a.isEmpty() && !b.isEmpty()) {
        std::strong_ordering order = std::strong_ordering::equal;
        if (isDigit(a.front()) && isDigit(b.front())) {
            const QStringView number = takeNumber(a);
            order = compareNumbers(number, takeNumber(b));
        } else {
            order = a.front().unicode() <=> b.front().unicode();
            a = a.sliced(1);
            b = b.sliced(1);
        }
        if (order != std::strong_ordering::equal)
            return order;
    }
    return a.size() <=> b.size();
}

}

QString AppVersion::displayText() const
{
    const QString result = normalized(text);
    return result.isEmpty() ? text : result;
}

bool AppVersion::isNewerThan(const AppVersion &other) const
{
    return compare(normalized(text), normalized(other.text)) > 0;
}

}
