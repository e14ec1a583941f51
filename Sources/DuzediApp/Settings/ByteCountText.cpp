#include "Settings/ByteCountText.h"

#include <array>
#include <cmath>

namespace duzedi {

namespace {

struct Unit {
    const char *name;
    double bytes;
    int decimals;
};
constexpr std::array units{Unit{"KB", 1e3, 0}, Unit{"MB", 1e6, 1}, Unit{"GB", 1e9, 2}};

double rounded(std::int64_t bytes, const Unit &unit)
{
    const double precision = std::pow(10, unit.decimals);
    return std::round(static_cast<double>(bytes) / unit.bytes * precision) / precision;
}

}

QString byteCountText(std::int64_t bytes, ByteUnit smallest, const QLocale &locale)
{
    auto unit = static_cast<std::size_t>(smallest);
    while (unit + 1 < units.size() && rounded(bytes, units[unit]) >= 1000)
        ++unit;
    const double value = rounded(bytes, units[unit]);
    const QString number = locale.toString(value, 'f', QLocale::FloatingPointShortest);
    return number + u' ' + QLatin1String(units[unit].name);
}

}
