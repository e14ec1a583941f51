#include "Recording/LongshotConfig.h"

namespace duzedi {

double sampleInterval(LongshotSpeed speed)
{
    switch (speed) {
    case LongshotSpeed::slow:
        return 0.7;
    case LongshotSpeed::normal:
        return 0.55;
    case LongshotSpeed::fast:
        return 0.45;
    }
    return 0.55;
}

}
