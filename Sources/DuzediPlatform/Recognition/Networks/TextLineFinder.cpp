#include "Recognition/Networks/TextLineFinder.h"

#include "Recognition/Networks/NetworkPixels.h"
#include "Recognition/ParallelWork.h"

#include <algorithm>

#include <opencv2/imgproc.hpp>

namespace duzedi {

namespace {

constexpr int tileLength = 640; // whole pictures take over a gigabyte
constexpr int overlap = 32; // so that text on the border of two tiles is seen whole
constexpr int sideStep = 32; // the network's pictures have sides of a multiple of this
constexpr double textLikelihood = 0.3;
constexpr double lineLikelihood = 0.5; // on average
constexpr double growth = 1.8; // the network marks the middle of a line only
constexpr int smallestSide = 3;
constexpr PixelScale pixelScale{{0.485, 0.456, 0.406}, {0.229, 0.224, 0.225}};

int missingToStep(int length)
{
    return (sideStep - length % sideStep) % sideStep;
}

cv::Rect grown(const cv::Rect &box)
{
    const int margin = cvRound(box.area() * growth / (2.0 * (box.width + box.height)));
    return {box.x - margin, box.y - margin, box.width + 2 * margin, box.height + 2 * margin};
}

/// Whether both hold parts of one line that is interrupted by a wide space. Each would show letters of the other.
bool areOneLine(const cv::Rect &a, const cv::Rect &b)
{
    const cv::Rect common = a & b;
    return common.width > 0 && common.height > 0.7 * std::max(a.height, b.height);
}

void joinParts(std::vector<cv::Rect> &lines)
{
    for (std::size_t index = 0; index < lines.size();) {
        const auto part = std::find_if(std::next(lines.begin(), static_cast<std::ptrdiff_t>(index) + 1), lines.end(),
                                       [&](const cv::Rect &other) { return areOneLine(lines[index], other); });
        if (part == lines.end()) {
            ++index;
        } else { // which may reach further parts
            lines[index] |= *part;
            lines.erase(part);
        }
    }
}

std::vector<cv::Rect> linesIn(const cv::Mat &likelihood)
{
    const cv::Mat isText = likelihood > textLikelihood;
    cv::Mat labels;
    cv::Mat areas;
    cv::Mat centers;
    const int count = cv::connectedComponentsWithStats(isText, labels, areas, centers);
    std::vector<cv::Rect> lines;
    for (int area = 1; area < count; ++area) { // 0 is the background
        const cv::Rect box(areas.at<int>(area, cv::CC_STAT_LEFT), areas.at<int>(area, cv::CC_STAT_TOP),
                           areas.at<int>(area, cv::CC_STAT_WIDTH), areas.at<int>(area, cv::CC_STAT_HEIGHT));
        if (std::min(box.width, box.height) >= smallestSide && cv::mean(likelihood(box))[0] >= lineLikelihood)
            lines.push_back(grown(box) & cv::Rect({}, likelihood.size()));
    }
    joinParts(lines);
    return lines;
}

}

std::optional<std::vector<cv::Rect>> TextLineFinder::find(const cv::Mat &picture, const std::stop_token &stop) const
{
    std::vector<cv::Rect> tiles;
    for (int y = 0; y < picture.rows; y += tileLength) {
        for (int x = 0; x < picture.cols; x += tileLength)
            tiles.push_back(cv::Rect(x, y, tileLength, tileLength) & cv::Rect({}, picture.size()));
    }
    cv::Mat likelihood(picture.size(), CV_32F);
    const bool isComplete =
        doInParallel(tiles.size(), [&](std::size_t tile) { return fillTile(picture, tiles[tile], likelihood, stop); });
    return isComplete ? std::optional(linesIn(likelihood)) : std::nullopt;
}

bool TextLineFinder::fillTile(const cv::Mat &picture, const cv::Rect &tile, cv::Mat &likelihood,
                              const std::stop_token &stop) const
{
    const cv::Rect seen =
        cv::Rect(tile.x - overlap, tile.y - overlap, tile.width + 2 * overlap, tile.height + 2 * overlap)
        & cv::Rect({}, picture.size());
    cv::Mat padded;
    cv::copyMakeBorder(picture(seen), padded, 0, missingToStep(seen.height), 0, missingToStep(seen.width),
                       cv::BORDER_REPLICATE);
    const std::vector<float> pixels = networkPixels(padded, pixelScale);
    const TensorView input(pixels, {1, 3, padded.rows, padded.cols});
    auto output = m_network.run(std::span(&input, 1), stop);
    if (!output || output->values.size() != padded.total())
        return false;
    const cv::Mat found(padded.size(), CV_32F, output->values.data());
    found(tile - seen.tl()).copyTo(likelihood(tile));
    return true;
}

}
