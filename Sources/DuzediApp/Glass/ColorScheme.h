#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

DUZEDI_TEXT_ENUM(ColorScheme, light, dark)

}
