#pragma once

#include "Geometry/Rect.h"

#include <QCache>
#include <QImage>
#include <QMutex>

#include <vector>

namespace duzedi {

/// A picture that lies behind screenshots. It can be used on several threads at once, and keeps its last few looks,
/// since a slider comes back to them.
class BackgroundPicture {
public:
    explicit BackgroundPicture(const QImage &picture);

    [[nodiscard]] Size size() const;
    /// Of the same proportions, with the detail that is seen when a pixel of the picture is `scale` pixels wide.
    /// The radius is that of the blur in pixels of the picture.
    [[nodiscard]] QImage adjusted(double brightness, double blurRadius, double scale) const;

private:
    struct Look {
        int reduction; // how many times halved
        double brightness;
        double blurRadius;

        bool operator==(const Look &) const = default;
        friend size_t qHash(const Look &look, size_t seed)
        {
            return qHashMulti(seed, look.reduction, look.brightness, look.blurRadius);
        }
    };

    [[nodiscard]] const QImage &reduced(int reduction) const;

    mutable QMutex m_mutex;
    mutable std::vector<QImage> m_reductions;
    mutable QCache<Look, QImage> m_looks{3};
};

}
