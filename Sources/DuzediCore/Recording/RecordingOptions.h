#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

DUZEDI_TEXT_ENUM(RecordingOutputFormat, gif, mp4, mov)
DUZEDI_TEXT_ENUM(RecordingQuality, low, medium, high)
DUZEDI_TEXT_ENUM(RecordingAudioMode, none, system)

/// The choices for recording a region.
struct RecordingOptions {
    RecordingOutputFormat outputFormat = RecordingOutputFormat::gif;
    RecordingQuality quality = RecordingQuality::medium;
    RecordingAudioMode audioMode = RecordingAudioMode::none;
    bool showsCursor = true;
    bool showsClickEffects = true;

    bool operator==(const RecordingOptions &) const = default;
};

}
