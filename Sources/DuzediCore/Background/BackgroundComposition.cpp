#include "Background/BackgroundComposition.h"

#include <algorithm>

namespace duzedi {

void BackgroundComposition::setShowsShadow(bool shows)
{
    shadowStrength = shows ? std::max(shadowStrength, standardShadowStrength) : 0;
}

}
