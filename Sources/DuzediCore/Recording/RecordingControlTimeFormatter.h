#pragma once

#include <QString>

/// The time of a recording, as its bar shows it.
namespace duzedi::RecordingControlTimeFormatter {

/// "01:05/02:00", rounded.
[[nodiscard]] QString gifProgress(double elapsedSeconds, double maxDurationSeconds);
/// "00:59", "01:02:05": whole seconds that have passed.
[[nodiscard]] QString videoElapsed(double elapsedSeconds);

}
