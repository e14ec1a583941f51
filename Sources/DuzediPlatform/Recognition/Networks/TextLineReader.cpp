#include "Recognition/Networks/TextLineReader.h"

#include "Recognition/Networks/NetworkPixels.h"

#include <algorithm>

#include <opencv2/imgproc.hpp>

namespace duzedi {

namespace {

constexpr int lineHeight = 48; // to which every line is scaled
constexpr double surplus = 0.14; // of a line's height, above and below its letters
constexpr int stepPixels = 8; // along the line, from one guess of the network to the next
constexpr PixelScale pixelScale{{0.5, 0.5, 0.5}, {0.5, 0.5, 0.5}};

/// A character where the network is surest of it, in steps along the line.
struct Peak {
    std::size_t character = 0;
    double step = 0;
    float confidence = 0;
};

/// The network repeats a character as long as it sees it, with "no character" between two of a kind.
std::vector<Peak> peaksIn(const Tensor &output)
{
    const auto stepCount = static_cast<std::size_t>(output.shape[1]);
    const auto classCount = static_cast<std::size_t>(output.shape[2]);
    std::vector<Peak> peaks;
    std::size_t previous = 0;
    for (std::size_t step = 0; step < stepCount; ++step) {
        const auto first = output.values.begin() + static_cast<std::ptrdiff_t>(step * classCount);
        const auto best = std::max_element(first, first + static_cast<std::ptrdiff_t>(classCount));
        const auto character = static_cast<std::size_t>(best - first);
        if (character != 0 && character != previous)
            peaks.push_back({character, static_cast<double>(step), *best});
        else if (character != 0 && *best > peaks.back().confidence)
            peaks.back() = {character, static_cast<double>(step), *best};
        previous = character;
    }
    return peaks;
}

}

std::optional<ReadLine> TextLineReader::read(const cv::Mat &picture, const cv::Rect &line,
                                             const std::stop_token &stop) const
{
    const int width = std::max(16, cvRound(static_cast<double>(lineHeight) * line.width / line.height));
    cv::Mat scaled;
    cv::resize(picture(line), scaled, {width, lineHeight}, 0, 0,
               line.height > lineHeight ? cv::INTER_AREA : cv::INTER_CUBIC);
    cv::copyMakeBorder(scaled, scaled, 0, 0, 0, (stepPixels - width % stepPixels) % stepPixels, cv::BORDER_REPLICATE);
    const std::vector<float> pixels = networkPixels(scaled, pixelScale);
    const TensorView input(pixels, {1, 3, lineHeight, scaled.cols});
    const auto output = m_network.run(std::span(&input, 1), stop);
    if (!output || output->shape.size() != 3 || output->shape[2] != m_alphabet.size())
        return std::nullopt;

    const std::vector<Peak> peaks = peaksIn(*output);
    const double top = line.y + surplus * line.height;
    const double height = (1 - 2 * surplus) * line.height;
    ReadLine result{{}, QRectF(line.x, top, line.width, height)};
    // Characters meet half-way between the places where they are surest. The first and the last are as wide on their
    // outer side as on the other.
    const double stepWidth = static_cast<double>(stepPixels) * line.width / width;
    const auto center = [&](std::size_t index) { return line.x + stepWidth * (peaks[index].step + 0.5); };
    double left = line.x;
    for (std::size_t index = 0; index < peaks.size(); ++index) {
        const bool isLast = index + 1 == peaks.size();
        const double right =
            isLast ? std::min<double>(line.br().x, 2 * center(index) - left) : (center(index) + center(index + 1)) / 2;
        if (index == 0)
            left = std::max<double>(line.x, 2 * center(index) - right);
        result.characters.push_back(
            {m_alphabet[static_cast<qsizetype>(peaks[index].character)], QRectF(left, top, right - left, height)});
        result.confidence += peaks[index].confidence / static_cast<float>(peaks.size());
        left = right;
    }
    return result;
}

}
