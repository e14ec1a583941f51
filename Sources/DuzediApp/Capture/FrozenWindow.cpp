#include "Capture/FrozenWindow.h"

#include <algorithm>

namespace duzedi {

QImage frozenWindow(const QImage &frozen, QImage now)
{
    if (now.size() != frozen.size()) // it has changed since
        return frozen;
    for (int y = 0; y < now.height(); ++y) {
        auto *row = reinterpret_cast<QRgb *>(now.scanLine(y));
        const auto *seen = reinterpret_cast<const QRgb *>(frozen.constScanLine(y));
        std::transform(row, row + now.width(), seen, row,
                       [](QRgb later, QRgb then) { return qAlpha(later) == 255 ? then : later; });
    }
    return now;
}

}
