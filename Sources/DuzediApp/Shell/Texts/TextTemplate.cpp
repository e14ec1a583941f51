#include "Shell/Texts/TextTemplate.h"

#include <QRegularExpression>

#include <optional>

namespace duzedi {

namespace {

bool isWholeNumber(const QVariant &value)
{
    switch (value.typeId()) {
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
    case QMetaType::Long:
    case QMetaType::ULong:
        return true;
    default:
        return false;
    }
}

bool isDecimalNumber(const QVariant &value)
{
    return value.typeId() == QMetaType::Double || value.typeId() == QMetaType::Float;
}

std::optional<QString> filled(QChar conversion, int decimals, const QVariant &argument, const QLocale &locale)
{
    if (conversion == u'@' && argument.typeId() == QMetaType::QString)
        return argument.toString();
    if (conversion == u'd' && isWholeNumber(argument))
        return locale.toString(argument.toLongLong());
    if (conversion == u'f' && (isDecimalNumber(argument) || isWholeNumber(argument)))
        return locale.toString(argument.toDouble(), 'f', decimals);
    return std::nullopt;
}

}

QString fillTemplate(const QString &text, const QVariantList &arguments, const QLocale &locale)
{
    static const QRegularExpression placeholder(QStringLiteral("%(?:%|(?:([1-9])\\$)?(?:\\.([0-9]))?([@df]))"));

    QLocale ungrouped = locale;
    ungrouped.setNumberOptions(locale.numberOptions() | QLocale::OmitGroupSeparator);

    QString result;
    qsizetype end = 0;
    qsizetype next = 0;
    for (auto matches = placeholder.globalMatch(text); matches.hasNext();) {
        const auto match = matches.next();
        result += QStringView(text).mid(end, match.capturedStart() - end);
        end = match.capturedEnd();
        if (!match.hasCaptured(3)) {
            result += u'%';
            continue;
        }
        const qsizetype index = match.hasCaptured(1) ? match.capturedView(1).toInt() - 1 : next++;
        const int decimals = match.hasCaptured(2) ? match.capturedView(2).toInt() : 6;
        result += filled(match.capturedView(3).front(), decimals, arguments.value(index), ungrouped)
                      .value_or(match.captured());
    }
    result += QStringView(text).mid(end);
    return result;
}

}
