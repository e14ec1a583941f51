#pragma once

#include "Background/BackgroundComposition.h"

#include <memory>
#include <optional>

namespace duzedi {

class BackgroundPicture;

/// What the screenshot lies on, and where that is in the view.
struct CanvasBackground {
    BackgroundComposition composition;
    std::optional<QString> savedPresetID; // while the composition is the one saved under it
    std::shared_ptr<const BackgroundPicture> picture; // for a source that is one
    bool isPanelOpen = false;

    Rect canvas;
    Rect stage; // the canvas stays inside it
    Rect pictureHome; // where the screenshot lies as large as it is without a background

    bool operator==(const CanvasBackground &) const = default;
};

}
