#pragma once

#include <QColor>

namespace duzedi {

/// The light rim that sets an annotation off from a dark picture.
[[nodiscard]] QColor annotationHaloColor(const QColor &color);
/// The dark rim within it, which sets it off from a light one.
[[nodiscard]] QColor annotationDepthColor(const QColor &color);

}
