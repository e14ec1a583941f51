#pragma once

#include <QUuid>

#include <vector>

namespace duzedi {

/// A span of a recording that its export keeps.
struct GIFTrimSegment {
    QUuid id = QUuid::createUuid();
    double start = 0; // seconds of the recording
    double end = 0;

    bool operator==(const GIFTrimSegment &) const = default;
};

/// Within the recording, with start and end in order, sorted, and without those too short to be seen.
[[nodiscard]] std::vector<GIFTrimSegment> normalizedSegments(const std::vector<GIFTrimSegment> &segments,
                                                             double duration);

}
