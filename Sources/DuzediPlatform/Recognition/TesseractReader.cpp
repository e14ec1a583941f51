#include "Recognition/TesseractReader.h"

#include "Text/TextCharacters.h"

#include <omp.h>
#include <opencv2/imgproc.hpp>
#include <tesseract/baseapi.h>
#include <tesseract/ocrclass.h>

namespace duzedi {

namespace {

/// Dark text on white, whatever colours the picture has: the distance of each pixel from what surrounds it.
cv::Mat flattened(const QImage &picture, double magnification)
{
    const QImage gray = picture.convertToFormat(QImage::Format_Grayscale8);
    const cv::Mat original(gray.height(), gray.width(), CV_8U, const_cast<uchar *>(gray.constBits()),
                           static_cast<std::size_t>(gray.bytesPerLine()));
    cv::Mat text;
    cv::resize(original, text, {}, magnification, magnification, cv::INTER_CUBIC);

    const double coarse = magnification / 8;
    constexpr int surroundings = 15; // coarse pixels: more than a letter, so that most of them are background
    cv::Mat background;
    cv::resize(original, background, {}, coarse, coarse, cv::INTER_NEAREST);
    cv::medianBlur(background, background, surroundings);
    cv::resize(background, background, text.size(), 0, 0, cv::INTER_LINEAR);

    cv::Mat distance;
    cv::absdiff(text, background, distance);
    const cv::Mat range = cv::max(background, 255 - background);
    cv::Mat strength;
    cv::divide(distance, range, strength, 255);
    return 255 - strength;
}

/// Characters of Chinese and Japanese texts, and their punctuation
bool isWithoutSpaces(QChar character)
{
    const char16_t code = character.unicode();
    return isCJK(code) || (code >= 0x3000 && code < 0x3040) || (code >= 0xff00 && code < 0xff60);
}

/// From the engine's results to pixels of the picture.
class ResultReader {
public:
    ResultReader(tesseract::TessBaseAPI &engine, double magnification, QPoint origin = {})
        : m_place(engine.GetIterator())
        , m_magnification(magnification)
        , m_origin(origin)
    {
    }

    [[nodiscard]] std::vector<ReadLine> lines() const
    {
        std::vector<ReadLine> lines;
        if (!m_place || m_place->Empty(tesseract::RIL_SYMBOL))
            return lines;
        do {
            const std::unique_ptr<char[]> symbol(m_place->GetUTF8Text(tesseract::RIL_SYMBOL));
            const QString text = QString::fromUtf8(symbol.get());
            if (text.isEmpty())
                continue;
            if (lines.empty() || m_place->IsAtBeginningOf(tesseract::RIL_TEXTLINE))
                lines.push_back({{}, box(tesseract::RIL_TEXTLINE), m_place->Confidence(tesseract::RIL_TEXTLINE) / 100});
            auto &characters = lines.back().characters;
            // It also puts spaces between Chinese characters.
            if (!characters.empty() && m_place->IsAtBeginningOf(tesseract::RIL_WORD)
                && !(isWithoutSpaces(characters.back().text.back()) && isWithoutSpaces(text.back())))
                characters.push_back({QStringLiteral(" "), {}});
            characters.push_back({text, box(tesseract::RIL_SYMBOL)});
        } while (m_place->Next(tesseract::RIL_SYMBOL));
        return lines;
    }

private:
    [[nodiscard]] QRectF box(tesseract::PageIteratorLevel level) const
    {
        int left = 0;
        int top = 0;
        int right = 0;
        int bottom = 0;
        m_place->BoundingBox(level, &left, &top, &right, &bottom);
        return {m_origin.x() + left / m_magnification, m_origin.y() + top / m_magnification,
                (right - left) / m_magnification, (bottom - top) / m_magnification};
    }

    std::unique_ptr<tesseract::ResultIterator> m_place;
    double m_magnification;
    QPoint m_origin;
};

}

std::optional<TesseractReader> TesseractReader::open(const QStringList &languages)
{
    omp_set_max_active_levels(0); // its own threads cost more than they bring
    auto engine = std::make_shared<tesseract::TessBaseAPI>();
    if (engine->Init(nullptr, languages.join(u'+').toUtf8().constData(), tesseract::OEM_LSTM_ONLY) != 0)
        return std::nullopt;
    return TesseractReader(std::move(engine));
}

std::optional<std::vector<ReadLine>> TesseractReader::readPicture(const QImage &picture, const std::stop_token &stop)
{
    // It was taught with paper, whose letters are larger than those of a screen.
    const double magnification = std::max(1.0, 2 / picture.devicePixelRatio());
    m_engine->SetPageSegMode(tesseract::PSM_SPARSE_TEXT);
    if (!read(picture, magnification, stop))
        return std::nullopt;
    return ResultReader(*m_engine, magnification).lines();
}

std::optional<ReadLine> TesseractReader::readLine(const QImage &picture, const QRect &line, const std::stop_token &stop)
{
    constexpr double lineHeight = 40;
    const double magnification = lineHeight / line.height();
    m_engine->SetPageSegMode(tesseract::PSM_SINGLE_LINE);
    if (!read(picture.copy(line), magnification, stop))
        return std::nullopt;
    auto lines = ResultReader(*m_engine, magnification, line.topLeft()).lines();
    return lines.empty() ? ReadLine{{}, line, 0} : std::move(lines.front());
}

bool TesseractReader::read(const QImage &picture, double magnification, const std::stop_token &stop)
{
    const cv::Mat text = flattened(picture, magnification);
    m_engine->SetImage(text.data, text.cols, text.rows, 1, static_cast<int>(text.step));
    m_engine->SetSourceResolution(200);

    tesseract::ETEXT_DESC progress;
    progress.cancel_this = const_cast<std::stop_token *>(&stop);
    progress.cancel = [](void *token, int) { return static_cast<const std::stop_token *>(token)->stop_requested(); };
    return m_engine->Recognize(&progress) == 0 && !stop.stop_requested();
}

}
