#pragma once

#include "Screen/ScreenSpace.h"
#include "Selection/SelectionCaptureSource.h"

#include <QImage>

#include <memory>

namespace duzedi {

/// A confirmed selection. The overlay is in no later picture of the screen, so nothing has to be hidden for one.
struct ScreenSelectionResult {
    Rect rect; // global, in whole points
    ScreenInfo screen;
    QImage screenSnapshotImage; // the whole screen as the user saw it, in its own pixels; null when none could be had
    SelectionCaptureSource captureSource;
    std::shared_ptr<void> overlay; // stays in sight for as long as somebody holds this
};

}
