#pragma once

#include <QString>
#include <QStringList>

#include <stop_token>

#include <tl/expected.hpp>

namespace duzedi {

/// Why a text wasn't translated. "Missing" models would do it; each is named after its languages: "en-de".
struct TextTranslationError {
    enum class Kind { cancelled, missingModels, failed };

    Kind kind = Kind::failed;
    QStringList missingModels;
};

/// Where people put models: a folder for each direction.
[[nodiscard]] QString translationModelFolder();

/// Translates with what is installed on this computer; nothing leaves it. Languages are "en", "zh-Hans". Takes up to
/// some seconds: for any thread but the main one.
[[nodiscard]] tl::expected<QString, TextTranslationError>
translateText(const QString &text, const QString &from, const QString &to, const std::stop_token &stop = {});

}
