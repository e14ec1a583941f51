#pragma once

#include <QImage>

#include <functional>

class QPainter;

namespace duzedi {

/// Paints an image in tiles, on all processors. `paint` is called for each of them, on any thread, and paints the whole
/// picture in the image's own pixels every time. Works for images longer than a painter can reach.
void paintInParallel(QImage &image, const std::function<void(QPainter &)> &paint);

}
