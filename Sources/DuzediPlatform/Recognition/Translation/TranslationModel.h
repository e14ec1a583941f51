#pragma once

#include "Recognition/Networks/OnnxNetwork.h"

#include <QHash>

namespace sentencepiece {
class SentencePieceProcessor;
}

namespace duzedi {

/// A model that somebody put into the model folder, in the layout in which OPUS-MT models are published for ONNX.
class TranslationModel {
public:
    [[nodiscard]] static bool exists(const QString &name);
    /// Null where it is missing or damaged. It stays in memory for a minute after it was used.
    [[nodiscard]] static std::shared_ptr<const TranslationModel> open(const QString &name);

    /// Keeps the lines of the text. Nothing when it was stopped or failed.
    [[nodiscard]] std::optional<QString> translate(const QString &text, const std::stop_token &stop) const;

private:
    using Tokens = std::vector<std::int64_t>;

    struct Settings {
        std::int64_t start = 0; // with which every translation begins
        std::int64_t end = 0;
        std::int64_t padding = 0;
        std::size_t mostTokens = 512;
    };

    TranslationModel(OnnxNetwork encoder, OnnxNetwork decoder)
        : m_encoder(std::move(encoder))
        , m_decoder(std::move(decoder))
    {
    }

    [[nodiscard]] static std::shared_ptr<const TranslationModel> load(const QString &folder);
    [[nodiscard]] std::optional<QString> translateSentence(const QString &sentence, const std::stop_token &stop) const;
    [[nodiscard]] std::optional<Tokens> decode(const Tokens &mask, const Tensor &meaning,
                                               const std::stop_token &stop) const;
    [[nodiscard]] std::optional<std::int64_t> nextToken(const Tokens &translated, const Tokens &mask,
                                                        const Tensor &meaning, const std::stop_token &stop) const;

    OnnxNetwork m_encoder;
    OnnxNetwork m_decoder;
    std::shared_ptr<const sentencepiece::SentencePieceProcessor> m_sourcePieces;
    std::shared_ptr<const sentencepiece::SentencePieceProcessor> m_targetPieces;
    QHash<QString, std::int64_t> m_tokens;
    QHash<std::int64_t, QString> m_pieces;
    Tokens m_mark; // before each text, where the model knows several languages
    Settings m_settings;
};

}
