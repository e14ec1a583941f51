#include "Imaging/RectangleDetector.h"

#include "Imaging/ImagePixels.h"

#include <algorithm>
#include <array>

#include <opencv2/imgproc.hpp>

namespace duzedi {

namespace {

constexpr std::size_t maximumCount = 24;
constexpr double minimumConfidence = 0.65;
constexpr double minimumSize = 0.08; // of the picture's shorter side
constexpr double minimumAspectRatio = 0.3;
constexpr double minimumFill = 0.9; // of the box by the shape in it
constexpr int workingLength = 1280; // of the picture's longer side

struct Found {
    cv::Rect box;
    double confidence = 0;
};

/// The share of the box's outline that runs along edges, of its weakest side.
double outlineSupport(const cv::Mat &edges, const cv::Rect &box)
{
    const cv::Rect all({0, 0}, edges.size());
    const auto support = [&](const cv::Rect &side, int direction) {
        cv::Mat strongest;
        cv::reduce(edges(side & all), strongest, direction, cv::REDUCE_MAX);
        return static_cast<double>(cv::countNonZero(strongest)) / static_cast<double>(strongest.total());
    };
    const cv::Point end = box.br();
    return std::min({support({box.x, box.y - 1, box.width, 3}, 0), support({box.x, end.y - 2, box.width, 3}, 0),
                     support({box.x - 1, box.y, 3, box.height}, 1), support({end.x - 2, box.y, 3, box.height}, 1)});
}

bool isSame(const cv::Rect &a, const cv::Rect &b)
{
    constexpr int tolerance = 4; // the inner and the outer edge of one frame
    const cv::Point low = a.tl() - b.tl();
    const cv::Point high = a.br() - b.br();
    return std::max({std::abs(low.x), std::abs(low.y), std::abs(high.x), std::abs(high.y)}) <= tolerance;
}

std::vector<Found> findBoxes(const cv::Mat &gray)
{
    cv::Mat edges;
    cv::Canny(gray, edges, 12, 36);
    cv::Mat closed; // over gaps where the surroundings happen to have the same colour
    cv::morphologyEx(edges, closed, cv::MORPH_CLOSE, cv::Mat::ones(3, 3, CV_8U));
    std::vector<std::vector<cv::Point>> contours;
    cv::findContours(closed, contours, cv::RETR_LIST, cv::CHAIN_APPROX_SIMPLE);

    const double shortestSide = minimumSize * std::min(gray.cols, gray.rows);
    std::vector<Found> found;
    for (const auto &contour : contours) {
        const cv::Rect box = cv::boundingRect(contour);
        const auto [shorter, longer] = std::minmax(box.width, box.height);
        if (shorter < shortestSide || shorter < minimumAspectRatio * longer
            || cv::contourArea(contour) < minimumFill * box.area())
            continue;
        if (const double confidence = outlineSupport(edges, box); confidence >= minimumConfidence)
            found.push_back({box, confidence});
    }
    std::stable_sort(found.begin(), found.end(),
                     [](const Found &a, const Found &b) { return a.confidence > b.confidence; });

    std::vector<Found> distinct;
    for (const Found &candidate : found) {
        const bool isKnown = std::any_of(distinct.begin(), distinct.end(),
                                         [&](const Found &other) { return isSame(other.box, candidate.box); });
        if (!isKnown && distinct.size() < maximumCount)
            distinct.push_back(candidate);
    }
    return distinct;
}

/// The line nearest to `position` across which the full picture changes most, for one edge of a box.
/// `lines` are the picture's rows along that edge.
int sharpestStep(const cv::Mat &lines, int position, int reach)
{
    int best = position;
    double bestStep = 0;
    for (int line = std::max(position - reach, 1); line <= std::min(position + reach, lines.rows - 1); ++line) {
        const double step = cv::norm(lines.row(line - 1), lines.row(line), cv::NORM_L1);
        if (step > bestStep) {
            best = line;
            bestStep = step;
        }
    }
    return best;
}

}

std::vector<QRect> detectRectangles(const QImage &image)
{
    if (image.isNull())
        return {};
    const QImage gray = image.convertToFormat(QImage::Format_Grayscale8);
    const cv::Mat full = readablePixels(gray);
    const double scale = std::min(1.0, static_cast<double>(workingLength) / std::max(full.cols, full.rows));
    cv::Mat small;
    cv::resize(full, small, {}, scale, scale, cv::INTER_AREA);
    const cv::Mat turned = full.t();

    const int reach = static_cast<int>(std::ceil(2 / scale));
    const auto fullSize = [&](int position) { return static_cast<int>(std::lround(position / scale)); };
    std::vector<QRect> rectangles;
    for (const auto &[box, confidence] : findBoxes(small)) {
        const cv::Rect rough(cv::Point(fullSize(box.x), fullSize(box.y)),
                             cv::Point(fullSize(box.br().x), fullSize(box.br().y)));
        const cv::Rect inside = rough & cv::Rect({0, 0}, full.size());
        const cv::Mat columns = full.colRange(inside.x, inside.br().x);
        const cv::Mat rows = turned.colRange(inside.y, inside.br().y);
        const QPoint low(sharpestStep(rows, rough.x, reach), sharpestStep(columns, rough.y, reach));
        const QPoint high(sharpestStep(rows, rough.br().x, reach), sharpestStep(columns, rough.br().y, reach));
        rectangles.push_back(QRect(low, high - QPoint(1, 1)));
    }
    return rectangles;
}

}
