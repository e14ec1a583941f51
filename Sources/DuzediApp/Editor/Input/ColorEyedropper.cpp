#include "Editor/Input/ColorEyedropper.h"

#include "Editor/Painting/AnnotatedImage.h"
#include "Selection/MagnifierColorSampler.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

/// `point` is the middle of a pixel of the screen.
std::optional<MagnifierColorSample> sampleAt(const BackgroundEyedropperSession &session, Point point)
{
    const Rect &frame = session.sampleFrameInView;
    const QImage &image = session.sampledImage;
    if (!frame.contains(point) || image.isNull())
        return std::nullopt;
    const auto pixel = [](double part, int size) {
        return std::clamp(static_cast<int>(std::floor(part * size)), 0, size - 1);
    };
    return MagnifierColorSampler::sampleColor(image, pixel((point.x - frame.minX()) / frame.width, image.width()),
                                              pixel((frame.maxY() - point.y) / frame.height, image.height()));
}

}

bool startEyedropper(CanvasState &state, BackgroundEyedropperScope scope, ColorEyedropperTarget target)
{
    BackgroundEyedropperSession session{.scope = scope,
                                        .target = target,
                                        .sampledImage = state.fullSnapshotImage,
                                        .sampleFrameInView = state.snapshotFrame(),
                                        .currentPointInView = {},
                                        .currentSample = {}};
    if (scope == BackgroundEyedropperScope::screenshot) {
        session.sampledImage = renderAnnotatedImage(state).value_or(QImage());
        session.sampleFrameInView = state.displayedImageRect;
    }
    if (session.sampledImage.isNull())
        return false;
    state.eyedropper = std::move(session);
    return true;
}

void moveEyedropper(CanvasState &state, Point point)
{
    state.eyedropper->currentPointInView = point;
    state.eyedropper->currentSample = sampleAt(*state.eyedropper, middleOfPixel(point, state.pixelScale));
}

std::optional<QColor> pickColor(CanvasState &state, Point point)
{
    moveEyedropper(state, point);
    if (!state.eyedropper->currentSample)
        return std::nullopt;
    const QColor color = state.eyedropper->currentSample->color();
    state.eyedropper.reset();
    return color;
}

}
