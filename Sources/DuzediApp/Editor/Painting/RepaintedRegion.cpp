#include "Editor/Painting/RepaintedRegion.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Model/Rotation.h"
#include "Editor/Painting/CanvasPainter.h"
#include "Editor/Painting/PaintedBounds.h"
#include "Geometry/UpwardSpace.h"

#include <algorithm>
#include <cmath>

namespace duzedi {

namespace {

/// Whether the screen and the picture on it are the same, wherever the picture lies.
bool hasSameStage(const CanvasState &a, const CanvasState &b)
{
    // A new region is only another part of the same screen, in both phases.
    const bool hasSamePicture = (a.baseImage.cacheKey() == b.baseImage.cacheKey() && a.phase == b.phase)
        || (a.isScreenRegion() && b.isScreenRegion());
    return a.fullSnapshotImage.cacheKey() == b.fullSnapshotImage.cacheKey() && hasSamePicture
        && a.viewSize == b.viewSize && a.pixelScale == b.pixelScale && a.isScreenRegion() == b.isScreenRegion()
        && a.enhancesColors == b.enhancesColors && a.interactionMode == b.interactionMode
        && a.background.has_value() == b.background.has_value();
}

QRegion region(const CanvasState &state, const Rect &viewRect)
{
    constexpr double softEdge = 2;
    const Rect grown = viewRect.insetBy(-softEdge, -softEdge);
    return UpwardSpace{state.viewSize.height}.down(grown).toAlignedRect();
}

QRegion itemRegion(const CanvasState &state, const AnnotationItem &item)
{
    return region(state, imageRectToViewRect(state, paintedBounds(item, screenStyle(state))));
}

QRegion chromeRegion(const CanvasState &state, const TextAnnotation &text)
{
    const TextChromeGeometry chrome = textChromeInView(state, text);
    const Rect whole =
        chrome.borderRect.united(chrome.deleteRect).united(chrome.resizeHandleRect).united(chrome.rotateHandleRect);
    return region(state, rotatedBoundingRect(whole, chrome.rotationCenter, chrome.rotation));
}

/// The handles or the frame of the selected annotation.
QRegion highlightRegion(const CanvasState &state)
{
    if (const auto *text = selectedAnnotationAs<TextAnnotation>(state))
        return chromeRegion(state, *text);
    Rect bounds;
    for (const AnnotationHandle &handle : selectedAnnotationHandles(state))
        bounds = bounds.united(handle.rect);
    return bounds.isEmpty() ? QRegion() : region(state, bounds);
}

constexpr double borderWidth = 6; // handles included, on both sides

/// The picture with the border and the handles around it.
QRegion pictureRegion(const CanvasState &state)
{
    return region(state, state.displayedImageRect.insetBy(-borderWidth, -borderWidth));
}

QRegion borderRegion(const CanvasState &state)
{
    constexpr double inner = 2 * borderWidth;
    return pictureRegion(state) - region(state, state.displayedImageRect.insetBy(inner, inner));
}

bool isAdjusted(const CanvasState &before, const CanvasState &after)
{
    return before.phase == EditorPhase::adjustingSelection && before.isScreenRegion()
        && std::abs(before.displayScale - after.displayScale) < 1e-9;
}

/// Texts may wrap anew in another rectangle, and a redaction is made of the part of it that is captured.
bool dependsOnEdges(const CanvasState &state, const AnnotationItem &item)
{
    const auto *redaction = item.as<RedactionAnnotation>();
    return item.as<TextAnnotation>() || (redaction && !Rect::at({}, state.baseImageSize()).contains(redaction->rect));
}

/// What a captured rectangle gains and loses on a screen that doesn't move, nor do the annotations on it.
QRegion adjustedRegion(const CanvasState &before, const CanvasState &after)
{
    QRegion changed = borderRegion(before) + borderRegion(after) + (pictureRegion(before) ^ pictureRegion(after));
    for (const CanvasState *state : {&before, &after}) {
        for (const AnnotationItem &item : state->annotations) {
            if (dependsOnEdges(*state, item))
                changed += itemRegion(*state, item);
        }
    }
    return changed;
}

QRegion movedRegion(const CanvasState &before, const CanvasState &after)
{
    return isAdjusted(before, after) ? adjustedRegion(before, after) : pictureRegion(before) + pictureRegion(after);
}

/// What is painted anew at every change because it is small.
QRegion unfinishedRegion(const CanvasState &state)
{
    QRegion unfinished;
    if (state.draft)
        unfinished += itemRegion(state, *state.draft);
    if (state.activeText) {
        const TextAnnotation shown = state.activeText->shownItem();
        unfinished += itemRegion(state, {shown});
        unfinished += chromeRegion(state, shown);
    }
    return unfinished;
}

/// The annotations between those at both ends of the lists that are the same.
QRegion changedItems(const CanvasState &before, const CanvasState &after)
{
    const auto [firstBefore, firstAfter] = std::mismatch(before.annotations.begin(), before.annotations.end(),
                                                         after.annotations.begin(), after.annotations.end());
    const auto [lastBefore, lastAfter] =
        std::mismatch(before.annotations.rbegin(), std::make_reverse_iterator(firstBefore), after.annotations.rbegin(),
                      std::make_reverse_iterator(firstAfter));
    QRegion changed;
    for (auto item = firstBefore; item != lastBefore.base(); ++item)
        changed += itemRegion(before, *item);
    for (auto item = firstAfter; item != lastAfter.base(); ++item)
        changed += itemRegion(after, *item);
    return changed;
}

}

QRegion repaintedRegion(const CanvasState &before, const CanvasState &after)
{
    const QRect view(0, 0, static_cast<int>(after.viewSize.width), static_cast<int>(after.viewSize.height));
    if (!hasSameStage(before, after))
        return view;
    QRegion changed = unfinishedRegion(before) + unfinishedRegion(after);
    const bool hasMoved =
        before.displayedImageRect != after.displayedImageRect || before.displayScale != after.displayScale;
    changed += hasMoved ? movedRegion(before, after) : changedItems(before, after);
    if (before.background != after.background)
        changed += region(before, before.pictureFrame()) + region(after, after.pictureFrame());
    if (before.phase != after.phase)
        changed += borderRegion(after);
    const QRegion highlightBefore = highlightRegion(before);
    const QRegion highlightAfter = highlightRegion(after);
    if (highlightBefore != highlightAfter || before.selectedAnnotationID != after.selectedAnnotationID)
        changed += highlightBefore + highlightAfter;
    return changed & view;
}

}
