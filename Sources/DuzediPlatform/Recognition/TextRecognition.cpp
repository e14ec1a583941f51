#include "Recognition/TextRecognition.h"

#include "Geometry/UpwardSpace.h"
#include "Recognition/LanguageReaders.h"
#include "Recognition/Networks/TextNetworks.h"
#include "Recognition/TesseractReader.h"
#include "Recognition/TextLanguage.h"
#include "Text/OCRTextPostprocessor.h"
#include "Threads/SpareMemory.h"

#include <QHash>
#include <QLocale>
#include <QPainter>
#include <QStringList>

#include <algorithm>
#include <mutex>

namespace duzedi {

namespace {

/// Letters at the very edge of a picture are easily overlooked, so that it gets more background around it.
constexpr int margin = 16;

QColor colorOfEdge(const QImage &picture)
{
    QHash<QRgb, int> counts;
    for (int x = 0; x < picture.width(); ++x) {
        ++counts[picture.pixel(x, 0)];
        ++counts[picture.pixel(x, picture.height() - 1)];
    }
    for (int y = 0; y < picture.height(); ++y) {
        ++counts[picture.pixel(0, y)];
        ++counts[picture.pixel(picture.width() - 1, y)];
    }
    return QColor::fromRgba(std::max_element(counts.begin(), counts.end()).key());
}

/// Transparent parts become white.
QImage prepared(const QImage &picture)
{
    QImage result(picture.size().grownBy({margin, margin, margin, margin}), QImage::Format_RGB32);
    result.fill(Qt::white);
    QImage pixels = picture;
    pixels.setDevicePixelRatio(1);
    QPainter painter(&result);
    painter.fillRect(result.rect(), colorOfEdge(pixels));
    const QRect inside = pixels.rect().translated(margin, margin);
    painter.fillRect(inside, Qt::white);
    painter.drawImage(inside.topLeft(), pixels);
    painter.end();
    result.setDevicePixelRatio(picture.devicePixelRatio());
    return result;
}

std::mutex interfaceLanguageMutex;
QString interfaceLanguage;

/// What people here read besides English and Chinese.
QStringList furtherLanguages()
{
    QStringList languages = QLocale::system().uiLanguages();
    const std::lock_guard lock(interfaceLanguageMutex);
    languages.prepend(interfaceLanguage);
    return languagesBeyondNetworks(languages);
}

/// Tesseract takes a frame that stands free, as that of a window, for a picture without text. So only what is too low
/// for a frame keeps its margin.
std::optional<std::vector<ReadLine>> readWithTesseract(const QImage &picture, const QStringList &languages,
                                                       const std::stop_token &stop)
{
    constexpr double lowest = 40;
    auto tesseract = TesseractReader::open(languages);
    if (!tesseract)
        return std::nullopt;
    const QRect inside = picture.rect().adjusted(margin, margin, -margin, -margin);
    if (inside.height() < lowest * picture.devicePixelRatio())
        return tesseract->readPicture(picture, stop);
    auto lines = tesseract->readPicture(picture.copy(inside), stop);
    if (!lines)
        return std::nullopt;
    for (ReadLine &line : *lines) {
        line.box.translate(margin, margin);
        for (ReadCharacter &character : line.characters)
            character.box.translate(margin, margin);
    }
    return lines;
}

std::optional<std::vector<ReadLine>> readLines(const QImage &picture, const std::stop_token &stop)
{
    const QStringList further = furtherLanguages();
    if (const auto networks = TextNetworks::open()) {
        auto lines = networks->read(picture, stop);
        if (lines)
            readInLanguages(*lines, picture, further, stop);
        return lines;
    }
    auto lines =
        readWithTesseract(picture, QStringList{QStringLiteral("chi_sim"), QStringLiteral("eng")} + further, stop);
    if (lines)
        readInLanguages(*lines, picture, {}, stop);
    return lines;
}

/// From an engine's lines in the prepared picture to those that the program knows.
class LineMaker {
public:
    explicit LineMaker(const QImage &picture)
        : m_picture(picture.rect())
        , m_space{m_picture.height()}
        , m_scale(recognitionScale(sizeOf(picture.size())))
    {
    }

    [[nodiscard]] std::optional<RecognizedTextLine> line(const ReadLine &read) const
    {
        RecognizedTextLine line{.id = QUuid::createUuid(), .bounds = box(read.box), .confidence = read.confidence};
        QString word;
        QRectF wordBox;
        const auto endWord = [&] {
            if (!word.isEmpty())
                line.words.push_back(
                    {.id = QUuid::createUuid(), .lineID = line.id, .text = word, .bounds = box(wordBox)});
            word.clear();
            wordBox = {};
        };
        for (const ReadCharacter &character : read.characters) {
            line.text += character.text;
            if (character.text.trimmed().isEmpty()) {
                endWord();
            } else {
                word += character.text;
                wordBox |= character.box;
            }
        }
        endWord();
        line.text = line.text.trimmed();
        if (line.words.empty())
            return std::nullopt;

        line.recognizedLanguage = languageOf(line.text);
        for (RecognizedTextItem &item : line.words) {
            item.confidence = line.confidence;
            item.recognizedLanguage = line.recognizedLanguage;
        }
        return line;
    }

private:
    [[nodiscard]] Rect box(const QRectF &pixels) const
    {
        const Rect up = m_space.up(pixels.translated(-margin, -margin) & m_picture);
        return {up.x * m_scale, up.y * m_scale, up.width * m_scale, up.height * m_scale};
    }

    QRectF m_picture;
    UpwardSpace m_space;
    double m_scale;
};

}

void setInterfaceLanguageToRecognize(const QString &language)
{
    const std::lock_guard lock(interfaceLanguageMutex);
    interfaceLanguage = language;
}

tl::expected<std::vector<RecognizedTextLine>, TextRecognitionError> recognizeText(const QImage &picture,
                                                                                  const std::stop_token &stop)
{
    if (stop.stop_requested())
        return tl::unexpected(TextRecognitionError::cancelled);
    if (picture.isNull())
        return tl::unexpected(TextRecognitionError::recognitionFailed);

    const auto read = readLines(prepared(picture), stop);
    giveBackSpareMemory();
    if (stop.stop_requested())
        return tl::unexpected(TextRecognitionError::cancelled);
    if (!read)
        return tl::unexpected(TextRecognitionError::recognitionFailed);

    const LineMaker maker(picture);
    std::vector<RecognizedTextLine> lines;
    for (const ReadLine &readLine : *read) {
        if (auto line = maker.line(readLine))
            lines.push_back(std::move(*line));
    }
    const double scale = recognitionScale(sizeOf(picture.size()));
    return OCRTextPostprocessor::cleanedLines(std::move(lines), {picture.width() * scale, picture.height() * scale});
}

}
