#include "Background/BackgroundChoices.h"

#include <cmath>

namespace duzedi {

namespace {

/// Without its fraction; sizes that are no number, or too large for one, don't trap.
QString wholeNumber(double value)
{
    return std::isfinite(value) ? QString::number(std::trunc(value) + 0.0, 'f', 0) : QStringLiteral("?");
}

}

QString CanvasAspectPreset::displayName() const
{
    switch (shape) {
    case Shape::automatic:
        return QStringLiteral("Auto");
    case Shape::square:
        return QStringLiteral("1:1");
    case Shape::portrait:
        return QStringLiteral("4:5");
    case Shape::landscape:
        return QStringLiteral("16:9");
    case Shape::story:
        return QStringLiteral("9:16");
    case Shape::custom:
        return wholeNumber(width) + QLatin1Char(':') + wholeNumber(height);
    }
    return {};
}

}
