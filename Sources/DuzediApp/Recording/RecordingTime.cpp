#include "Recording/RecordingTime.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

QString recordingTime(double seconds)
{
    const int whole = std::max(0, static_cast<int>(std::lround(seconds)));
    return QStringLiteral("%1:%2").arg(whole / 60, 2, 10, QLatin1Char('0')).arg(whole % 60, 2, 10, QLatin1Char('0'));
}

}
