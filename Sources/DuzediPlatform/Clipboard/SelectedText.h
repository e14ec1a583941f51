#pragma once

#include <QString>

namespace duzedi {

/// The text that is selected in the active window of another program; empty when there is none, or when what is
/// selected lies in another program. Blocks for at most 2 s, so not for the main thread.
[[nodiscard]] QString selectedTextOfActiveWindow();

}
