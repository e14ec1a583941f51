#include "Imaging/HiddenContent.h"

#include <opencv2/imgproc.hpp>

#include <algorithm>

namespace duzedi {

namespace {

/// The pixels of an image, without a copy.
cv::Mat pixels(QImage &image)
{
    return {image.height(), image.width(), CV_8UC4, image.bits(), static_cast<size_t>(image.bytesPerLine())};
}

/// The part with nothing to be seen through it.
QImage opaquePart(const QImage &image, const QRect &part)
{
    QImage opaque = image.copy(part).convertToFormat(QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < opaque.height() && image.hasAlphaChannel(); ++y) {
        auto *row = reinterpret_cast<QRgb *>(opaque.scanLine(y));
        std::transform(row, row + opaque.width(), row, [](QRgb pixel) {
            constexpr QRgb gray = 0xFF808080;
            return qAlpha(pixel) == 0 ? gray : 0xFF000000 | qUnpremultiply(pixel);
        });
    }
    return opaque.convertToFormat(QImage::Format_RGB32);
}

/// Borders between cells of a side, one of them in the middle.
std::vector<int> cellBorders(int length, int side)
{
    std::vector<int> borders{0};
    for (int border = length / 2 % side; border < length; border += side) {
        if (border > 0)
            borders.push_back(border);
    }
    borders.push_back(length);
    return borders;
}

}

QImage blurredPatch(const QImage &image, const QRect &part, double radius)
{
    QImage patch = opaquePart(image, part);
    if (patch.isNull())
        return {};
    // At a quarter of the size a wide blur looks the same and takes a tenth of the time.
    constexpr int reduction = 4;
    const cv::Size reduced(std::max(1, patch.width() / reduction), std::max(1, patch.height() / reduction));
    try {
        cv::Mat target = pixels(patch);
        cv::Mat small;
        cv::resize(target, small, reduced, 0, 0, cv::INTER_AREA);
        cv::GaussianBlur(small, small, {}, radius / reduction, radius / reduction, cv::BORDER_REPLICATE);
        cv::resize(small, target, target.size(), 0, 0, cv::INTER_LINEAR);
    } catch (const cv::Exception &) {
        return {};
    }
    return patch;
}

QImage mosaicPatch(const QImage &image, const QRect &part, int cellSide)
{
    QImage patch = opaquePart(image, part);
    if (patch.isNull())
        return {};
    const std::vector<int> columns = cellBorders(patch.width(), cellSide);
    const std::vector<int> rows = cellBorders(patch.height(), cellSide);
    try {
        const cv::Mat target = pixels(patch);
        for (size_t row = 1; row < rows.size(); ++row) {
            for (size_t column = 1; column < columns.size(); ++column) {
                cv::Mat cell =
                    target(cv::Range(rows[row - 1], rows[row]), cv::Range(columns[column - 1], columns[column]));
                cell.setTo(cv::mean(cell));
            }
        }
    } catch (const cv::Exception &) {
        return {};
    }
    return patch;
}

}
