#include "Selection/MagnifierColorSample.h"

namespace duzedi {

QString MagnifierColorSample::hexString() const
{
    return color().name().toUpper();
}

QString MagnifierColorSample::rgbString() const
{
    return QStringLiteral("RGB(%1, %2, %3)").arg(red).arg(green).arg(blue);
}

QString MagnifierColorSample::compactFormattedValue(MagnifierColorFormat format) const
{
    return format == MagnifierColorFormat::hex ? hexString() : QStringLiteral("%1 %2 %3").arg(red).arg(green).arg(blue);
}

}
