#pragma once

#include <QColor>

#include <array>

namespace duzedi::AnnotationColorPalette {

/// The colours that the bars always offer, in their order.
inline const std::array fixedColors{QColor::fromRgbF(1.0F, 0.231F, 0.188F), QColor::fromRgbF(1.0F, 0.8F, 0.0F),
                                    QColor::fromRgbF(0.204F, 0.78F, 0.349F), QColor::fromRgbF(0.039F, 0.518F, 1.0F),
                                    QColor(Qt::white)};

}
