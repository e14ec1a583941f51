#include "Recording/RecordingControlTimeFormatter.h"

#include <algorithm>
#include <cmath>

namespace duzedi::RecordingControlTimeFormatter {

namespace {

QString twoDigits(long long value)
{
    return QStringLiteral("%1").arg(value, 2, 10, QLatin1Char('0'));
}

QString minutesAndSeconds(long long seconds)
{
    return twoDigits(seconds / 60) + u':' + twoDigits(seconds % 60);
}

}

QString gifProgress(double elapsedSeconds, double maxDurationSeconds)
{
    const auto rounded = [](double seconds) { return minutesAndSeconds(std::max(std::llround(seconds), 0LL)); };
    return rounded(elapsedSeconds) + u'/' + rounded(maxDurationSeconds);
}

QString videoElapsed(double elapsedSeconds)
{
    const auto seconds = static_cast<long long>(std::max(std::floor(elapsedSeconds), 0.0));
    if (seconds < 3600)
        return minutesAndSeconds(seconds);
    return twoDigits(seconds / 3600) + u':' + minutesAndSeconds(seconds % 3600);
}

}
