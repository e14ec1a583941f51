#include "Text/RecognizedText.h"

#include <algorithm>

namespace duzedi {

double recognitionScale(Size picture)
{
    constexpr double largeEnough = 1600;
    return std::max(picture.width, picture.height) < largeEnough ? 2 : 1;
}

}
