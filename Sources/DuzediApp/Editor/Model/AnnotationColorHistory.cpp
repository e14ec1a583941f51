#include "Editor/Model/AnnotationColorHistory.h"

#include "Annotations/AnnotationColorPalette.h"
#include "Glass/BackgroundColorPickerLogic.h"

#include <QRegularExpression>

#include <algorithm>

namespace duzedi::AnnotationColorHistory {

namespace {

constexpr qsizetype longestHistory = 5;

bool isFixed(const QString &hex)
{
    const auto &fixed = AnnotationColorPalette::fixedColors;
    return std::any_of(fixed.begin(), fixed.end(),
                       [&](const QColor &color) { return BackgroundColorPickerLogic::hexString(color) == hex; });
}

}

std::optional<QString> normalizedHex(const QString &text)
{
    static const QRegularExpression sixDigits(QStringLiteral("\\A[0-9A-F]{6}\\z"));
    const QString digits = text.trimmed().remove(u'#').toUpper();
    if (!sixDigits.match(digits).hasMatch())
        return std::nullopt;
    return u'#' + digits;
}

std::vector<QColor> colors(const QStringList &hexes)
{
    std::vector<QColor> colors;
    for (const QString &text : hexes) {
        if (const auto hex = normalizedHex(text); hex && !isFixed(*hex))
            colors.emplace_back(*hex);
    }
    return colors;
}

QStringList updatedRecentHexes(const QStringList &current, const QColor &color)
{
    const QString added = BackgroundColorPickerLogic::hexString(color);
    QStringList recent;
    if (!isFixed(added))
        recent.append(added);
    for (const QString &text : current) {
        if (const auto hex = normalizedHex(text); hex && *hex != added && !isFixed(*hex))
            recent.append(*hex);
    }
    return recent.mid(0, longestHistory);
}

}
