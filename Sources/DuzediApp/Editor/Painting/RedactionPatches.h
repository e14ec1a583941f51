#pragma once

#include "Editor/Model/Annotation.h"

#include <QCache>
#include <QImage>

namespace duzedi {

/// The pictures that hide parts of a screenshot, made once for each part. Belongs to one thread.
class RedactionPatches {
public:
    /// What covers this part of the image, given in whole pixels. Always opaque: where the picture can't be made, it
    /// is a plain colour. `pictureScale` is how many pixels the image has a point.
    [[nodiscard]] QImage patch(const QImage &image, const Rect &part, RedactionMode mode, double pictureScale);

private:
    struct Key {
        qint64 image = 0;
        QRect part;
        RedactionMode mode = RedactionMode::blur;
        double scale = 1;

        bool operator==(const Key &) const = default;
        friend size_t qHash(const Key &key, size_t seed)
        {
            return qHashMulti(seed, key.image, key.part.x(), key.part.y(), key.part.width(), key.part.height(),
                              static_cast<int>(key.mode), key.scale);
        }
    };

    QCache<Key, QImage> m_patches{128 * 1024}; // kilobytes
};

}
