#include "Imaging/GaussianBlur.h"

#include <opencv2/imgproc.hpp>

namespace duzedi {

QImage gaussianBlurred(QImage image, double sigma)
{
    try {
        cv::Mat pixels(image.height(), image.width(), CV_8UC4, image.bits(), static_cast<size_t>(image.bytesPerLine()));
        cv::GaussianBlur(pixels, pixels, {}, sigma, sigma, cv::BORDER_CONSTANT);
    } catch (const cv::Exception &) {
        return {};
    }
    return image;
}

}
