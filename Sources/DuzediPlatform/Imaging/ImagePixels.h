#pragma once

#include <QImage>

#include <opencv2/core.hpp>

namespace duzedi {

// The pixels of an image for OpenCV, without a copy. For this folder only: no header of it may be included elsewhere.

[[nodiscard]] inline cv::Mat pixelsAt(const QImage &image, const uchar *bits)
{
    const int type = image.depth() == 8 ? CV_8UC1 : CV_8UC4;
    // OpenCV has no type for what may only be read.
    return {image.height(), image.width(), type, const_cast<uchar *>(bits), static_cast<size_t>(image.bytesPerLine())};
}

/// To be read only.
[[nodiscard]] inline cv::Mat readablePixels(const QImage &image)
{
    return pixelsAt(image, image.constBits());
}

[[nodiscard]] inline cv::Mat writablePixels(QImage &image)
{
    return pixelsAt(image, image.bits());
}

}
