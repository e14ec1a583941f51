#include "Imaging/ScaledPicture.h"

#include <opencv2/imgproc.hpp>

namespace duzedi {

QImage reducedTo(QSize size, const QImage &picture)
{
    if (picture.size() == size)
        return picture;
    QImage reduced(size, picture.format());
    const cv::Mat from(picture.height(), picture.width(), CV_8UC4, const_cast<uchar *>(picture.constBits()),
                       static_cast<std::size_t>(picture.bytesPerLine()));
    cv::Mat to(size.height(), size.width(), CV_8UC4, reduced.bits(), static_cast<std::size_t>(reduced.bytesPerLine()));
    cv::resize(from, to, to.size(), 0, 0, cv::INTER_AREA);
    return reduced;
}

}
