#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

/// The two looks of the editor's bars: a smaller, classic one with dividers, and the usual one.
DUZEDI_TEXT_ENUM(ScreenshotToolbarImplementation, appKit, swiftUI)

}
