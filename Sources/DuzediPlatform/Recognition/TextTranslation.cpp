#include "Recognition/TextTranslation.h"

#include "Recognition/Translation/ApertiumTranslator.h"
#include "Recognition/Translation/TranslationModel.h"

#include <QStandardPaths>

namespace duzedi {

namespace {

struct Direction {
    QString from;
    QString to;

    [[nodiscard]] QString name() const { return from + u'-' + to; }
};

bool isInstalled(const Direction &direction)
{
    return TranslationModel::exists(direction.name()) || canApertiumTranslate(direction.from, direction.to);
}

/// "zh" of "zh-Hans": models don't tell ways of writing apart.
QString baseLanguage(const QString &language)
{
    return language.section(u'-', 0, 0);
}

/// Directly where that can be done or English is one of the two, else through English.
QList<Direction> roadBetween(const QString &from, const QString &to)
{
    const QString english = QStringLiteral("en");
    if (from == english || to == english || isInstalled({from, to}))
        return {{from, to}};
    return {{from, english}, {english, to}};
}

std::optional<QString> translateStep(const QString &text, const Direction &direction, const std::stop_token &stop)
{
    if (const auto model = TranslationModel::open(direction.name()))
        return model->translate(text, stop);
    return translateWithApertium(text, direction.from, direction.to, stop);
}

}

QString translationModelFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation)
        + QStringLiteral("/Ruzidizo/translation");
}

tl::expected<QString, TextTranslationError> translateText(const QString &text, const QString &from, const QString &to,
                                                          const std::stop_token &stop)
{
    using Kind = TextTranslationError::Kind;
    const QList<Direction> road = roadBetween(baseLanguage(from), baseLanguage(to));
    QStringList missing;
    for (const Direction &direction : road) {
        if (!isInstalled(direction))
            missing << direction.name();
    }
    if (!missing.isEmpty())
        return tl::unexpected(TextTranslationError{Kind::missingModels, missing});

    QString translated = text;
    for (const Direction &direction : road) {
        const auto result = translateStep(translated, direction, stop);
        if (stop.stop_requested())
            return tl::unexpected(TextTranslationError{Kind::cancelled, {}});
        if (!result)
            return tl::unexpected(TextTranslationError{Kind::failed, {}});
        translated = *result;
    }
    return translated;
}

}
