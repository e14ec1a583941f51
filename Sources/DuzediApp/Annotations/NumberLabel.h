#pragma once

#include <QPointF>

#include <cstdint>

class QColor;
class QPainter;

namespace duzedi {

/// Paints the number of a marker into its disc, on a painter whose y grows upwards.
void paintNumberLabel(QPainter &painter, std::int64_t value, QPointF center, double diameter, const QColor &disc);

}
