#pragma once

#include "Editor/Model/TextChromeGeometry.h"

class QPainter;

namespace duzedi {

/// Paints the frame and the three handles of a text, on a painter whose y grows upwards.
void paintTextChrome(QPainter &painter, const TextChromeGeometry &chrome, double pixelScale);

}
