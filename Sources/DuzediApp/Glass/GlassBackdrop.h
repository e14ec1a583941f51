#pragma once

#include "Glass/RuzidizoGlassTheme.h"

class QPainter;
class QRectF;

namespace duzedi {

/// What lies behind the glass of a large window: a slight gradient, lit from the upper left corner.
void paintGlassBackdrop(QPainter &painter, const QRectF &window, const RuzidizoGlassTheme &theme);

}
