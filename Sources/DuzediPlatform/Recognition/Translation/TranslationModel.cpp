#include "Recognition/Translation/TranslationModel.h"

#include "Recognition/KeptForAWhile.h"
#include "Recognition/ParallelWork.h"
#include "Recognition/TextTranslation.h"

#include <QDir>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTextBoundaryFinder>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include <sentencepiece_processor.h>

namespace duzedi {

namespace {

QJsonObject readObject(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).object() : QJsonObject();
}

/// Published models often have their networks in a folder of their own, and smaller ones beside them, of which people
/// may have taken only those. Empty where there is none.
QString networkFile(const QString &folder, const QString &name)
{
    for (const char *place : {"/onnx/%1.onnx", "/%1.onnx", "/onnx/%1_quantized.onnx", "/%1_quantized.onnx"}) {
        const QString file = folder + QString::fromLatin1(place).arg(name);
        if (QFile::exists(file))
            return file;
    }
    return {};
}

std::shared_ptr<const sentencepiece::SentencePieceProcessor> readPieces(const QString &path)
{
    auto pieces = std::make_shared<sentencepiece::SentencePieceProcessor>();
    return pieces->Load(QFile::encodeName(path).toStdString()).ok() ? pieces : nullptr;
}

/// With which a text begins that a model for several languages shall translate into this one.
QString markOf(const QString &language)
{
    static const std::map<QString, QString> marks{
        {QStringLiteral("zh"), QStringLiteral("cmn_Hans")}, {QStringLiteral("en"), QStringLiteral("eng")},
        {QStringLiteral("ja"), QStringLiteral("jpn")},      {QStringLiteral("ko"), QStringLiteral("kor")},
        {QStringLiteral("fr"), QStringLiteral("fra")},      {QStringLiteral("de"), QStringLiteral("deu")},
        {QStringLiteral("es"), QStringLiteral("spa")},
    };
    const auto mark = marks.find(language);
    return mark == marks.end() ? QString() : QStringLiteral(">>%1<<").arg(mark->second);
}

/// A sentence and the line that it is in.
struct Sentence {
    int line = 0;
    QString text;
};

std::vector<Sentence> sentencesOf(const QStringList &lines)
{
    std::vector<Sentence> sentences;
    for (int line = 0; line < lines.size(); ++line) {
        QTextBoundaryFinder finder(QTextBoundaryFinder::Sentence, lines[line]);
        for (qsizetype begin = 0, end = 0; (end = finder.toNextBoundary()) >= 0; begin = end) {
            if (const QString text = lines[line].mid(begin, end - begin).trimmed(); !text.isEmpty())
                sentences.push_back({line, text});
        }
    }
    return sentences;
}

void appendSentence(QString &line, const QString &sentence)
{
    constexpr char16_t firstWideCharacter = 0x2e80; // Chinese and Japanese sentences follow each other without a space
    if (!line.isEmpty() && line.back() < QChar(firstWideCharacter))
        line += u' ';
    line += sentence;
}

}

bool TranslationModel::exists(const QString &name)
{
    const QString folder = translationModelFolder() + u'/' + name;
    const QStringList texts{QStringLiteral("config.json"), QStringLiteral("vocab.json"), QStringLiteral("source.spm"),
                            QStringLiteral("target.spm")};
    return std::all_of(texts.begin(), texts.end(),
                       [&](const QString &file) { return QFile::exists(folder + u'/' + file); })
        && !networkFile(folder, QStringLiteral("encoder_model")).isEmpty()
        && !networkFile(folder, QStringLiteral("decoder_model_merged")).isEmpty();
}

std::shared_ptr<const TranslationModel> TranslationModel::open(const QString &name)
{
    static std::mutex mutex;
    static std::map<QString, KeptForAWhile<TranslationModel>> models;
    KeptForAWhile<TranslationModel> *model = nullptr;
    {
        const std::lock_guard lock(mutex);
        model = &models[name];
    }
    return exists(name) ? model->get([&] { return load(translationModelFolder() + u'/' + name); }) : nullptr;
}

std::shared_ptr<const TranslationModel> TranslationModel::load(const QString &folder)
{
    auto encoder = OnnxNetwork::open(networkFile(folder, QStringLiteral("encoder_model")));
    auto decoder = OnnxNetwork::open(networkFile(folder, QStringLiteral("decoder_model_merged")));
    if (!encoder || !decoder)
        return nullptr;
    const std::shared_ptr<TranslationModel> model(new TranslationModel(std::move(*encoder), std::move(*decoder)));
    model->m_sourcePieces = readPieces(folder + QStringLiteral("/source.spm"));
    model->m_targetPieces = readPieces(folder + QStringLiteral("/target.spm"));
    const QJsonObject vocabulary = readObject(folder + QStringLiteral("/vocab.json"));
    for (auto piece = vocabulary.begin(); piece != vocabulary.end(); ++piece) {
        model->m_tokens[piece.key()] = piece.value().toInteger();
        model->m_pieces[piece.value().toInteger()] = piece.key();
    }
    const auto mark = model->m_tokens.constFind(markOf(folder.section(u'-', -1)));
    if (mark != model->m_tokens.constEnd())
        model->m_mark = {*mark};
    const QJsonObject config = readObject(folder + QStringLiteral("/config.json"));
    model->m_settings = {.start = config[QStringLiteral("decoder_start_token_id")].toInteger(),
                         .end = config[QStringLiteral("eos_token_id")].toInteger(),
                         .padding = config[QStringLiteral("pad_token_id")].toInteger(),
                         .mostTokens =
                             static_cast<std::size_t>(std::max(3, config[QStringLiteral("max_length")].toInt(512)))};
    return model->m_sourcePieces && model->m_targetPieces && !vocabulary.isEmpty() ? model : nullptr;
}

std::optional<QString> TranslationModel::translate(const QString &text, const std::stop_token &stop) const
{
    QStringList lines = text.split(u'\n');
    std::vector<Sentence> sentences = sentencesOf(lines);
    const bool isComplete = doInParallel(sentences.size(), [&](std::size_t index) {
        auto translated = translateSentence(sentences[index].text, stop);
        if (translated)
            sentences[index].text = std::move(*translated);
        return translated.has_value();
    });
    if (!isComplete)
        return std::nullopt;
    lines.fill({});
    for (const Sentence &sentence : sentences)
        appendSentence(lines[sentence.line], sentence.text);
    return lines.join(u'\n');
}

std::optional<QString> TranslationModel::translateSentence(const QString &sentence, const std::stop_token &stop) const
{
    std::vector<std::string> pieces;
    if (!m_sourcePieces->Encode(sentence.toStdString(), &pieces).ok())
        return std::nullopt;
    const std::int64_t unknown = m_tokens.value(QStringLiteral("<unk>"));
    std::vector<std::string> translated;
    // A text without sentences may be longer than what the model takes at once.
    const std::size_t step = m_settings.mostTokens - 1 - m_mark.size();
    for (std::size_t begin = 0; begin < pieces.size(); begin += step) {
        Tokens source = m_mark;
        for (std::size_t index = begin; index < std::min(pieces.size(), begin + step); ++index)
            source.push_back(m_tokens.value(QString::fromStdString(pieces[index]), unknown));
        source.push_back(m_settings.end);

        const Tokens mask(source.size(), 1);
        const TensorView::Shape shape{1, static_cast<std::int64_t>(source.size())};
        const std::array inputs{TensorView(source, shape), TensorView(mask, shape)};
        const auto meaning = m_encoder.run(inputs, stop);
        const auto tokens = meaning ? decode(mask, *meaning, stop) : std::nullopt;
        if (!tokens)
            return std::nullopt;
        for (const std::int64_t token : *tokens)
            translated.push_back(m_pieces.value(token).toStdString());
    }
    std::string text;
    return m_targetPieces->Decode(translated, &text).ok() ? std::optional(QString::fromStdString(text)) : std::nullopt;
}

std::optional<TranslationModel::Tokens> TranslationModel::decode(const Tokens &mask, const Tensor &meaning,
                                                                 const std::stop_token &stop) const
{
    // Some texts make a model repeat itself without end.
    const std::size_t most = std::min(m_settings.mostTokens, 3 * mask.size() + 20);
    Tokens tokens{m_settings.start};
    while (tokens.size() < most) {
        const auto next = nextToken(tokens, mask, meaning, stop);
        if (!next)
            return std::nullopt;
        if (*next == m_settings.end)
            break;
        tokens.push_back(*next);
    }
    tokens.erase(tokens.begin());
    return tokens;
}

std::optional<std::int64_t> TranslationModel::nextToken(const Tokens &translated, const Tokens &mask,
                                                        const Tensor &meaning, const std::stop_token &stop) const
{
    static constexpr bool usesCache = false;
    const auto lengthOf = [](const Tokens &tokens) { return static_cast<std::int64_t>(tokens.size()); };
    std::vector<TensorView> inputs;
    for (const OnnxNetwork::Input &input : m_decoder.inputs()) {
        if (input.name == "input_ids") {
            inputs.emplace_back(translated, TensorView::Shape{1, lengthOf(translated)});
        } else if (input.name == "encoder_attention_mask") {
            inputs.emplace_back(mask, TensorView::Shape{1, lengthOf(mask)});
        } else if (input.name == "encoder_hidden_states") {
            inputs.emplace_back(meaning.values, meaning.shape);
        } else if (input.name == "use_cache_branch") {
            inputs.emplace_back(std::span(&usesCache, 1), TensorView::Shape{1});
        } else { // what earlier steps have computed: nothing
            TensorView::Shape shape = input.shape;
            if (shape.size() != 4)
                return std::nullopt;
            shape[0] = 1;
            shape[2] = 0;
            inputs.emplace_back(std::span<const float>(), std::move(shape));
        }
    }
    const auto output = m_decoder.run(inputs, stop);
    if (!output || output->shape.size() != 3 || output->values.empty())
        return std::nullopt;
    const auto last = output->values.end() - output->shape[2];
    const auto likelihood = [&](std::int64_t token) { return token == m_settings.padding ? -HUGE_VALF : last[token]; };
    std::int64_t best = 0;
    for (std::int64_t token = 1; token < output->shape[2]; ++token) {
        if (likelihood(token) > likelihood(best))
            best = token;
    }
    return best;
}

}
