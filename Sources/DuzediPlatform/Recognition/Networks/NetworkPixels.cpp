#include "Recognition/Networks/NetworkPixels.h"

namespace duzedi {

std::vector<float> networkPixels(const cv::Mat &picture, const PixelScale &scale)
{
    const std::size_t area = picture.total();
    std::vector<float> values(3 * area);
    for (int channel = 0; channel < 3; ++channel) {
        const auto index = static_cast<std::size_t>(channel);
        cv::Mat plane;
        cv::extractChannel(picture, plane, channel);
        cv::Mat target(picture.size(), CV_32F, &values[index * area]);
        plane.convertTo(target, CV_32F, 1 / (255 * scale.deviation[index]),
                        -scale.mean[index] / scale.deviation[index]);
    }
    return values;
}

}
