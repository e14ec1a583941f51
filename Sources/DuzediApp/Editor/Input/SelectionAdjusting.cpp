#include "Editor/Input/SelectionAdjusting.h"

#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Model/ResizeGeometry.h"
#include "Geometry/UpwardSpace.h"
#include "Imaging/SnapshotImageCropper.h"

#include <algorithm>
#include <utility>

namespace duzedi {

namespace {

constexpr double minimumDraggedSide = 24;
constexpr double minimumSide = 4;

std::optional<QRect> snapshotPixels(const CanvasState &state, const Rect &rect)
{
    return SnapshotImageCropper::pixels(state.fullSnapshotImage.size(), state.snapshotFrame(), rect);
}

/// A part of an image that shares its pixels: copying a large screen takes longer than a step of a drag may.
QImage sharedPart(const QImage &image, const QRect &part)
{
    if (image.depth() != 32)
        return image.copy(part);
    const auto release = [](void *whole) { delete static_cast<QImage *>(whole); };
    return {image.constScanLine(part.y()) + 4 * static_cast<qsizetype>(part.x()),
            part.width(),
            part.height(),
            image.bytesPerLine(),
            image.format(),
            release,
            new QImage(image)};
}

void moveAnnotations(CanvasState &state, Point offset)
{
    const auto move = [&](AnnotationItem &item) { item = item.offsetBy(offset.x, offset.y); };
    std::for_each(state.annotations.begin(), state.annotations.end(), move);
    for (AnnotationCommand &command : state.undoStack) {
        if (auto *removed = std::get_if<AnnotationCommand::Remove>(&command.value)) {
            move(removed->item);
        } else if (auto *replaced = std::get_if<AnnotationCommand::Replace>(&command.value)) {
            move(replaced->before);
            move(replaced->after);
        }
    }
}

bool canAdjust(const CanvasState &state)
{
    return state.phase == EditorPhase::adjustingSelection && !state.fullSnapshotImage.isNull();
}

struct AdjustStep {
    const CanvasState &state;
    Point point;

    Rect operator()(const SelectionInteraction::None &) const { return state.displayedImageRect; }
    Rect operator()(const SelectionInteraction::Moving &moving) const
    {
        return Rect::at(point - moving.offset, moving.originalRect.size()).movedInside(Rect::at({}, state.viewSize));
    }
    Rect operator()(const SelectionInteraction::Resizing &resizing) const
    {
        const Point inside{std::clamp(point.x, 0.0, state.viewSize.width),
                           std::clamp(point.y, 0.0, state.viewSize.height)};
        return resizedRect(resizing.originalRect, resizing.corner, inside, minimumDraggedSide)
            .intersection(Rect::at({}, state.viewSize));
    }
};

}

bool pressSelectionHandle(CanvasState &state, Point point)
{
    const auto corner = canAdjust(state) ? selectionHandleHit(state, point) : std::nullopt;
    if (corner)
        state.selectionInteraction = {SelectionInteraction::Resizing{*corner, state.displayedImageRect}};
    return corner.has_value();
}

bool pressSelection(CanvasState &state, Point point)
{
    if (!canAdjust(state) || state.selectedTool || !state.displayedImageRect.contains(point))
        return false;
    const Rect &rect = state.displayedImageRect;
    state.selectionInteraction = {SelectionInteraction::Moving{point - rect.origin(), rect}};
    return true;
}

void dragSelection(CanvasState &state, Point point)
{
    captureRect(state, std::visit(AdjustStep{state, point}, state.selectionInteraction.value));
}

void releaseSelection(CanvasState &state)
{
    captureRect(state, normalizedSelectionRect(state.displayedImageRect, state.viewSize));
    state.selectionInteraction = {};
}

void captureRect(CanvasState &state, const Rect &rect)
{
    const auto before = snapshotPixels(state, state.displayedImageRect);
    const auto after = snapshotPixels(state, rect);
    if (rect == state.displayedImageRect || !after)
        return;
    if (before) {
        const UpwardSpace pixels{static_cast<double>(state.fullSnapshotImage.height())};
        moveAnnotations(state, pixels.up(QRectF(*before)).origin() - pixels.up(QRectF(*after)).origin());
    }
    state.displayedImageRect = rect;
    cutBaseImage(state);
}

void cutBaseImage(CanvasState &state)
{
    const auto pixels = snapshotPixels(state, state.displayedImageRect);
    state.baseImage = pixels ? sharedPart(state.fullSnapshotImage, *pixels) : QImage();
    state.showBaseImageIn(state.displayedImageRect);
}

Rect normalizedSelectionRect(const Rect &rect, Size viewSize)
{
    const double width = std::min(viewSize.width, std::max(minimumSide, roundAway(rect.width)));
    const double height = std::min(viewSize.height, std::max(minimumSide, roundAway(rect.height)));
    return Rect{roundAway(rect.x), roundAway(rect.y), width, height}.movedInside(Rect::at({}, viewSize));
}

}
