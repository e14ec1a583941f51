#include "Imaging/PictureEffects.h"

#include "Imaging/ImagePixels.h"

#include <opencv2/imgproc.hpp>

#include <algorithm>

namespace duzedi {

namespace {

/// `effect` from an image to one of the given size.
template <typename Effect>
QImage result(const QImage &image, QSize size, Effect effect)
{
    QImage target(size, image.format());
    if (image.isNull() || target.isNull())
        return {};
    try {
        cv::Mat pixels = writablePixels(target);
        effect(readablePixels(image), pixels);
    } catch (const cv::Exception &) {
        return {};
    }
    return target;
}

}

QImage blurredImage(const QImage &image, double sigma)
{
    return result(image, image.size(), [&](const cv::Mat &source, cv::Mat &target) {
        // What is soft looks the same when it is blurred small, in a fraction of the time.
        constexpr double leastSigma = 4;
        const int reduction = std::max(1, static_cast<int>(sigma / leastSigma));
        if (reduction == 1) {
            cv::GaussianBlur(source, target, {}, sigma, sigma, cv::BORDER_REPLICATE);
            return;
        }
        const cv::Size reduced(std::max(1, source.cols / reduction), std::max(1, source.rows / reduction));
        cv::Mat small;
        cv::resize(source, small, reduced, 0, 0, cv::INTER_AREA);
        cv::GaussianBlur(small, small, {}, sigma / reduction, sigma / reduction, cv::BORDER_REPLICATE);
        cv::resize(small, target, target.size(), 0, 0, cv::INTER_LINEAR);
    });
}

QImage resizedImage(const QImage &image, QSize size)
{
    return result(image, size, [&](const cv::Mat &source, cv::Mat &target) {
        const bool isSmaller = size.width() < image.width();
        cv::resize(source, target, target.size(), 0, 0, isSmaller ? cv::INTER_AREA : cv::INTER_LINEAR);
    });
}

QImage brightenedImage(const QImage &opaqueImage, double amount)
{
    return result(opaqueImage, opaqueImage.size(), [&](const cv::Mat &source, cv::Mat &target) {
        const double step = 255 * amount;
        cv::add(source, cv::Scalar(step, step, step, 0), target);
    });
}

}
