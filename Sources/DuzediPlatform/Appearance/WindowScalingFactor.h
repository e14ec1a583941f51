#pragma once

namespace duzedi {

/// How many times larger than their own measures the desktop wants its windows, where it tells only GTK's programs, as
/// Xfce does; else 1. Qt knows nothing of it. Works before there is an application object.
[[nodiscard]] int windowScalingFactor();

}
