#pragma once

#include "Memory/VisualMemoryJson.h"
#include "Recording/LongshotConfig.h"
#include "Recording/RecordingOptions.h"
#include "Recording/RecordingOrigin.h"
#include "Storage/JsonFields.h"

namespace duzedi {

constexpr auto jsonFields(const RecordingOptions *)
{
    using Options = RecordingOptions;
    return std::tuple{required("outputFormat", &Options::outputFormat), required("quality", &Options::quality),
                      required("audioMode", &Options::audioMode), required("showsCursor", &Options::showsCursor),
                      required("showsClickEffects", &Options::showsClickEffects)};
}

constexpr auto jsonFields(const RecordingOrigin *)
{
    using Origin = RecordingOrigin;
    return std::tuple{required("source", &Origin::source), optional("displayID", &Origin::displayID),
                      optional("captureFrame", &Origin::captureFrame)};
}

constexpr auto jsonFields(const LongshotConfig *)
{
    using Config = LongshotConfig;
    return std::tuple{required("speed", &Config::speed), required("maxFrames", &Config::maxFrames),
                      required("timeoutSec", &Config::timeoutSec),
                      required("minProgressPixels", &Config::minProgressPixels),
                      required("stableBottomFrames", &Config::stableBottomFrames)};
}

constexpr auto jsonFields(const LongshotCropOptions *)
{
    using Options = LongshotCropOptions;
    return std::tuple{required("ignoreTopFixedBar", &Options::ignoreTopFixedBar),
                      required("ignoreBottomFixedBar", &Options::ignoreBottomFixedBar)};
}

}
