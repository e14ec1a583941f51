#include "TinyTranslationModel.h"

#include <QDir>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>

#include <array>
#include <utility>
#include <vector>

#include <sentencepiece_trainer.h>

namespace duzedi {

namespace {

const std::array<std::pair<QString, QString>, 6> words{
    {{"save", "保存"}, {"file", "文件"}, {"the", "这个"}, {"open", "打开"}, {"window", "窗口"}, {"copy", "复制"}}};
constexpr int floatType = 1;
constexpr int integerType = 7;
constexpr int boolType = 9;

void write(const QString &path, const QByteArray &content)
{
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(content) != content.size())
        qFatal("can't write %s", qUtf8Printable(path));
}

/// A message as ONNX files hold them: numbered fields with numbers, bytes or further messages.
class Message {
public:
    Message &number(int field, std::uint64_t value)
    {
        appendNumber(static_cast<std::uint64_t>(field) << 3);
        appendNumber(value);
        return *this;
    }
    Message &bytes(int field, const QByteArray &content)
    {
        appendNumber(static_cast<std::uint64_t>(field) << 3 | 2);
        appendNumber(static_cast<std::uint64_t>(content.size()));
        m_bytes += content;
        return *this;
    }
    Message &message(int field, const Message &content) { return bytes(field, content.m_bytes); }
    [[nodiscard]] const QByteArray &content() const { return m_bytes; }

private:
    void appendNumber(std::uint64_t value)
    {
        for (; value > 0x7f; value >>= 7)
            m_bytes += static_cast<char>(value | 0x80);
        m_bytes += static_cast<char>(value);
    }

    QByteArray m_bytes;
};

struct Graph {
    Message message = Message().bytes(2, "tiny");

    void node(const QByteArray &operation, const QList<QByteArray> &inputs, const QByteArray &output)
    {
        Message node;
        for (const QByteArray &input : inputs)
            node.bytes(1, input);
        message.message(1, node.bytes(2, output).bytes(4, operation));
    }
    template <typename Value>
    void constant(const QByteArray &name, int type, const std::vector<int> &shape, const std::vector<Value> &values)
    {
        Message tensor;
        for (const int length : shape)
            tensor.number(1, static_cast<std::uint64_t>(length));
        const QByteArray raw(reinterpret_cast<const char *>(values.data()),
                             static_cast<qsizetype>(values.size() * sizeof(Value)));
        message.message(5, tensor.number(2, static_cast<std::uint64_t>(type)).bytes(8, name).bytes(9, raw));
    }
    /// Inputs are field 11, outputs 12; a length of 0 stands for any.
    void value(int field, const QByteArray &name, int type, const std::vector<int> &shape)
    {
        Message dimensions;
        for (const int length : shape)
            dimensions.message(1,
                               length ? Message().number(1, static_cast<std::uint64_t>(length))
                                      : Message().bytes(2, name + QByteArray::number(dimensions.content().size())));
        const Message tensor = Message().number(1, static_cast<std::uint64_t>(type)).message(2, dimensions);
        message.message(field, Message().bytes(1, name).message(2, Message().message(1, tensor)));
    }
    void save(const QString &path) const
    {
        write(path, Message().number(1, 7).message(7, message).message(8, Message().number(2, 13)).content());
    }
};

void makePieces(const QString &folder, const QString &name, const QStringList &vocabulary)
{
    const QString text = folder + u'/' + name + QStringLiteral(".txt");
    write(text, QStringList(200, vocabulary.join(u' ')).join(u'\n').toUtf8());
    const QString prefix = folder + u'/' + name;
    const QString settings = QStringLiteral("--input=%1 --model_prefix=%2 --model_type=word --vocab_size=40 "
                                            "--hard_vocab_limit=false --character_coverage=1 --minloglevel=2")
                                 .arg(text, prefix);
    if (!sentencepiece::SentencePieceTrainer::Train(settings.toStdString()).ok())
        qFatal("can't make pieces of words");
    QFile::rename(prefix + QStringLiteral(".model"), prefix + QStringLiteral(".spm"));
}

}

void makeTinyTranslationModel(const QString &folder)
{
    QDir().mkpath(folder);
    QStringList english;
    QStringList chinese;
    QJsonObject vocabulary{{"</s>", 0}, {"<unk>", 1}};
    for (const auto &[source, target] : words) {
        english << source;
        chinese << target;
        vocabulary[QChar(0x2581) + source] = vocabulary.size();
        vocabulary[QChar(0x2581) + target] = vocabulary.size();
    }
    const int padding = static_cast<int>(vocabulary.size());
    vocabulary["<pad>"] = padding;
    const int size = padding + 1;
    makePieces(folder, QStringLiteral("source"), english);
    makePieces(folder, QStringLiteral("target"), chinese);
    write(folder + "/vocab.json", QJsonDocument(vocabulary).toJson());
    write(folder + "/config.json",
          QJsonDocument(QJsonObject{{"decoder_start_token_id", padding},
                                    {"pad_token_id", padding},
                                    {"eos_token_id", 0},
                                    {"max_length", 64}})
              .toJson());

    // The encoder gives each English word the meaning of the Chinese one, and the decoder says the next meaning.
    std::vector<float> meanings(static_cast<std::size_t>(size * size));
    for (int token = 0; token < size; ++token) {
        const bool isEnglish = token >= 2 && token < padding && token % 2 == 0;
        meanings[static_cast<std::size_t>(token * size + token + isEnglish)] = 1;
    }
    Graph encoder;
    encoder.node("Gather", {"meanings", "input_ids"}, "last_hidden_state");
    encoder.constant("meanings", floatType, {size, size}, meanings);
    encoder.value(11, "input_ids", integerType, {0, 0});
    encoder.value(11, "attention_mask", integerType, {0, 0});
    encoder.value(12, "last_hidden_state", floatType, {0, 0, size});
    encoder.save(folder + "/encoder_model.onnx");

    Graph decoder;
    decoder.node("Shape", {"input_ids"}, "shape");
    decoder.node("Slice", {"shape", "one", "two"}, "length");
    decoder.node("Slice", {"encoder_hidden_states", "zero", "length", "one"}, "logits");
    for (const auto &[name, value] : {std::pair{"zero", 0}, {"one", 1}, {"two", 2}})
        decoder.constant(name, integerType, {1}, std::vector<std::int64_t>{value});
    decoder.value(11, "encoder_attention_mask", integerType, {0, 0});
    decoder.value(11, "input_ids", integerType, {0, 0});
    decoder.value(11, "encoder_hidden_states", floatType, {0, 0, size});
    decoder.value(11, "past_key_values.0.decoder.key", floatType, {0, 8, 0, 64});
    decoder.value(11, "use_cache_branch", boolType, {1});
    decoder.value(12, "logits", floatType, {0, 0, size});
    decoder.save(folder + "/decoder_model_merged.onnx");
}

}
