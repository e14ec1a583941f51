#include "Recognition/Networks/TextNetworks.h"

#include "Recognition/KeptForAWhile.h"
#include "Recognition/ParallelWork.h"

#include <QFile>

#include <opencv2/imgproc.hpp>

namespace duzedi {

namespace {

QStringList readAlphabet(const QString &path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    QStringList alphabet = QString::fromUtf8(file.readAll()).split(u'\n');
    if (alphabet.back().isEmpty())
        alphabet.removeLast();
    alphabet.prepend({}); // no character
    alphabet.append(QStringLiteral(" "));
    return alphabet;
}

}

std::shared_ptr<const TextNetworks> TextNetworks::open()
{
    static KeptForAWhile<TextNetworks> networks;
    return networks.get([]() -> std::shared_ptr<const TextNetworks> {
        auto finder = OnnxNetwork::open(networkFolder() + QStringLiteral("/ch_PP-OCRv4_det_infer.onnx"));
        auto reader = OnnxNetwork::open(networkFolder() + QStringLiteral("/ch_PP-OCRv4_rec_infer.onnx"));
        QStringList alphabet = readAlphabet(networkFolder() + QStringLiteral("/ppocr_keys_v1.txt"));
        if (!finder || !reader || alphabet.isEmpty())
            return nullptr;
        return std::shared_ptr<const TextNetworks>(new TextNetworks(
            TextLineFinder(std::move(*finder)), TextLineReader(std::move(*reader), std::move(alphabet))));
    });
}

std::optional<std::vector<ReadLine>> TextNetworks::read(const QImage &picture, const std::stop_token &stop) const
{
    const QImage pixels = picture.convertToFormat(QImage::Format_RGB32);
    const cv::Mat full(pixels.height(), pixels.width(), CV_8UC4, const_cast<uchar *>(pixels.constBits()),
                       static_cast<std::size_t>(pixels.bytesPerLine()));
    const double scale = std::max(1.0, picture.devicePixelRatio());
    cv::Mat asSeen = full;
    if (scale > 1) {
        const cv::Size size(std::max(1, cvRound(full.cols / scale)), std::max(1, cvRound(full.rows / scale)));
        cv::resize(full, asSeen, size, 0, 0, cv::INTER_AREA);
    }

    const auto boxes = m_finder.find(asSeen, stop);
    if (!boxes)
        return std::nullopt;
    std::vector<ReadLine> lines(boxes->size());
    const bool isComplete = doInParallel(boxes->size(), [&](std::size_t index) {
        const cv::Rect &box = (*boxes)[index];
        const cv::Rect line(cvRound(box.x * scale), cvRound(box.y * scale), cvRound(box.width * scale),
                            cvRound(box.height * scale));
        auto read = m_reader.read(full, line & cv::Rect({}, full.size()), stop);
        if (read)
            lines[index] = std::move(*read);
        return read.has_value();
    });
    return isComplete ? std::optional(std::move(lines)) : std::nullopt;
}

}
