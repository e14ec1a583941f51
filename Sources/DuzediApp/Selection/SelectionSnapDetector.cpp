#include "Selection/SelectionSnapDetector.h"

#include "Capture/CapturedWindowInfo.h"
#include "Geometry/UpwardSpace.h"
#include "Imaging/RectangleDetector.h"
#include "Screen/ScreenSpace.h"

namespace duzedi::SelectionSnapDetector {

namespace {

constexpr double shortestSide = 72;
constexpr double largestShare = 0.92; // of the screen

bool isLargeEnough(const Rect &rect)
{
    return rect.width >= shortestSide && rect.height >= shortestSide;
}

}

std::vector<SelectionSnapCandidate> windowCandidates(const std::vector<CapturedWindowInfo> &windows,
                                                     const Rect &screenFrame)
{
    std::vector<SelectionSnapCandidate> candidates;
    for (const CapturedWindowInfo &window : windows) {
        const Rect rect = window.bounds.intersection(screenFrame).offsetBy(-screenFrame.x, -screenFrame.y).integral();
        if (isLargeEnough(rect))
            candidates.push_back({rect, {window.id, window.inFullView}});
    }
    return candidates;
}

std::vector<SelectionSnapCandidate> rectangleCandidates(const QImage &picture, const ScreenInfo &screen)
{
    const UpwardSpace space{screen.frame.height};
    const Rect bounds = Rect::at({}, screen.frame.size());
    const double scale = picture.width() / screen.exactFrame().width;

    std::vector<SelectionSnapCandidate> candidates;
    for (const QRect &pixels : detectRectangles(picture)) {
        const QRectF points(QPointF(pixels.topLeft()) / scale, QSizeF(pixels.size()) / scale);
        const Rect rect = space.up(points).intersection(bounds).integral();
        if (isLargeEnough(rect) && rect.area() <= largestShare * bounds.area())
            candidates.push_back({rect, {}});
    }
    return candidates;
}

}
