#pragma once

#include "Selection/SelectionSnapCandidate.h"

#include <QImage>

#include <vector>

namespace duzedi {

struct CapturedWindowInfo;
struct ScreenInfo;

/// Finds what the pointer can snap to on a screen. Safe on any thread, and not for the main one.
namespace SelectionSnapDetector {

/// The parts of the windows that the screen shows, in the order of the windows.
[[nodiscard]] std::vector<SelectionSnapCandidate> windowCandidates(const std::vector<CapturedWindowInfo> &windows,
                                                                   const Rect &screenFrame);

/// The panels, cards and pictures that can be seen in a picture of the whole screen.
[[nodiscard]] std::vector<SelectionSnapCandidate> rectangleCandidates(const QImage &picture, const ScreenInfo &screen);

}

}
