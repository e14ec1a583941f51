#pragma once

namespace duzedi {

/// To be told when something large was let go: pictures of whole screens, what an engine needed. The C library would
/// keep that memory; it is given back a moment later, when no more follows.
void giveBackSpareMemory();

}
