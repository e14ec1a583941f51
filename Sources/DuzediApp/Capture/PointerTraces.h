#pragma once

namespace duzedi {

/// Lets this program's windows look as if the pointer were elsewhere, for a picture of the screen: without highlights,
/// tool tips and controls that show only below it. The overlay that then covers them takes the pointer from them, and
/// gives it back.
void clearPointerTraces();

}
