#pragma once

#include <QString>

namespace duzedi {

/// A moment of a recording, to the nearest second: "01:05".
[[nodiscard]] QString recordingTime(double seconds);

}
