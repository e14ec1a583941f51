#include "Imaging/HiddenContent.h"

#include "Imaging/ImagePixels.h"
#include "Imaging/PictureEffects.h"

#include <algorithm>

namespace duzedi {

namespace {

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
    return blurredImage(opaquePart(image, part), radius);
}

QImage mosaicPatch(const QImage &image, const QRect &part, int cellSide)
{
    QImage patch = opaquePart(image, part);
    if (patch.isNull())
        return {};
    const std::vector<int> columns = cellBorders(patch.width(), cellSide);
    const std::vector<int> rows = cellBorders(patch.height(), cellSide);
    try {
        const cv::Mat target = writablePixels(patch);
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
