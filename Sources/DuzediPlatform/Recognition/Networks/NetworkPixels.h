#pragma once

#include <array>
#include <vector>

#include <opencv2/core.hpp>

namespace duzedi {

/// A picture as the networks take it: all blue, then all green, then all red values, around 0.
struct PixelScale {
    std::array<double, 3> mean;
    std::array<double, 3> deviation;
};

[[nodiscard]] std::vector<float> networkPixels(const cv::Mat &picture, const PixelScale &scale);

}
