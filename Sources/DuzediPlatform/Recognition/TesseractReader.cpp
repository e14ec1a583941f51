#include "Recognition/TesseractReader.h"

#include "Text/TextCharacters.h"

#include <QStringList>

#include <memory>

#include <omp.h>
#include <opencv2/imgproc.hpp>
#include <tesseract/baseapi.h>
#include <tesseract/ocrclass.h>

namespace duzedi {

namespace {

constexpr double magnification = 2; // Tesseract was taught with paper, whose letters are larger than those of a screen

/// Dark text on white, whatever colours the picture has: the distance of each pixel from what surrounds it.
cv::Mat flattened(const QImage &picture)
{
    const QImage gray = picture.convertToFormat(QImage::Format_Grayscale8);
    const cv::Mat original(gray.height(), gray.width(), CV_8U, const_cast<uchar *>(gray.constBits()),
                           static_cast<std::size_t>(gray.bytesPerLine()));
    cv::Mat text;
    cv::resize(original, text, {}, magnification, magnification, cv::INTER_CUBIC);

    constexpr double coarse = 0.25;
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

QRectF boxOf(const tesseract::ResultIterator &place, tesseract::PageIteratorLevel level)
{
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;
    place.BoundingBox(level, &left, &top, &right, &bottom);
    return {left / magnification, top / magnification, (right - left) / magnification, (bottom - top) / magnification};
}

bool isCJKText(const QString &text)
{
    return !text.isEmpty() && isCJK(text.back().unicode());
}

std::vector<ReadLine> linesOf(tesseract::TessBaseAPI &engine)
{
    const std::unique_ptr<tesseract::ResultIterator> place(engine.GetIterator());
    std::vector<ReadLine> lines;
    if (!place || place->Empty(tesseract::RIL_SYMBOL))
        return lines;
    do {
        const std::unique_ptr<char[]> symbol(place->GetUTF8Text(tesseract::RIL_SYMBOL));
        const QString text = QString::fromUtf8(symbol.get());
        if (text.isEmpty())
            continue;
        if (lines.empty() || place->IsAtBeginningOf(tesseract::RIL_TEXTLINE)) {
            lines.push_back(
                {{}, boxOf(*place, tesseract::RIL_TEXTLINE), place->Confidence(tesseract::RIL_TEXTLINE) / 100});
        }
        auto &characters = lines.back().characters;
        // It also puts spaces between Chinese characters.
        if (!characters.empty() && place->IsAtBeginningOf(tesseract::RIL_WORD)
            && !(isCJKText(characters.back().text) && isCJKText(text)))
            characters.push_back({QStringLiteral(" "), {}});
        characters.push_back({text, boxOf(*place, tesseract::RIL_SYMBOL)});
    } while (place->Next(tesseract::RIL_SYMBOL));
    return lines;
}

}

tl::expected<std::vector<ReadLine>, TextRecognitionError>
readWithTesseract(const QImage &picture, const QStringList &languages, const std::stop_token &stop)
{
    omp_set_max_active_levels(0); // its own threads cost more than they bring
    tesseract::TessBaseAPI engine;
    if (engine.Init(nullptr, languages.join(u'+').toUtf8().constData(), tesseract::OEM_LSTM_ONLY) != 0)
        return tl::unexpected(TextRecognitionError::recognitionFailed);
    engine.SetPageSegMode(tesseract::PSM_SPARSE_TEXT);

    const cv::Mat text = flattened(picture);
    engine.SetImage(text.data, text.cols, text.rows, 1, static_cast<int>(text.step));
    engine.SetSourceResolution(static_cast<int>(96 * magnification));

    tesseract::ETEXT_DESC progress;
    progress.cancel_this = const_cast<std::stop_token *>(&stop);
    progress.cancel = [](void *token, int) { return static_cast<const std::stop_token *>(token)->stop_requested(); };
    const bool isRead = engine.Recognize(&progress) == 0;
    if (stop.stop_requested())
        return tl::unexpected(TextRecognitionError::cancelled);
    if (!isRead)
        return tl::unexpected(TextRecognitionError::recognitionFailed);
    return linesOf(engine);
}

}
