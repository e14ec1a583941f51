#pragma once

#include "Editor/Model/Annotation.h"
#include "Editor/Model/AnnotationCommand.h"
#include "Editor/Model/AnnotationStyle.h"
#include "Editor/Model/CanvasBackground.h"
#include "Editor/Model/Interaction.h"
#include "Editor/Model/TextComposition.h"
#include "Geometry/UpwardSpace.h"

#include <QImage>

#include <optional>
#include <vector>

namespace duzedi {

/// The text being typed. An existing annotation is out of the list for that time.
struct ActiveTextEdit {
    TextAnnotation item; // what is typed so far
    std::optional<TextAnnotation> originalItem;
    std::optional<std::size_t> originalIndex;

    int caret = 0; // position in the text
    int selectionAnchor = 0; // the other end of what is selected
    bool isCaretVisible = true;
    TextComposition composition; // at the caret

    /// The text with the composition in it.
    [[nodiscard]] TextAnnotation shownItem() const;
};

/// A text that grew beyond the picture's edge and was moved back. It returns when it shrinks, unless the user has moved
/// it since.
struct PushedText {
    QUuid id;
    Point origin; // where it was moved to
    double rotation = 0;
    Point ownOrigin; // where it would be on a larger picture
};

/// Everything the editor's canvas shows, as a plain value: painters read it, input changes it.
struct CanvasState {
    QImage fullSnapshotImage; // of the whole screen, behind the selection
    QImage baseImage; // what is annotated
    Size viewSize;
    double pixelScale = 1; // device pixels a view point
    Rect displayedImageRect; // where the base image is shown, in view points
    double displayScale = 1; // view points a pixel of the base image
    double pictureScale = 1; // pixels of the base image a point of the screen that it was taken from
    bool isWindowCapture = false;
    bool isExistingImage = false; // opened for annotation: there is no screen to cut it from again
    bool enhancesColors = false; // the user's preference for halo and depth

    std::optional<CanvasBackground> background;

    EditorPhase phase = EditorPhase::adjustingSelection;
    EditorInteractionMode interactionMode = EditorInteractionMode::annotation;
    std::optional<AnnotationTool> selectedTool;
    AnnotationStyle style;

    std::vector<AnnotationItem> annotations; // later ones lie above
    std::optional<QUuid> selectedAnnotationID;
    std::vector<AnnotationCommand> undoStack;

    SelectionInteraction selectionInteraction;
    InteractionState interaction;
    std::optional<AnnotationItem> draft; // being dragged out, not in the list yet
    std::optional<ActiveTextEdit> activeText;
    PushedText pushedText;

    /// Only a region can be cut anew from the screen: what covered a window would be in its picture.
    [[nodiscard]] bool canAdjustSelection() const { return !isWindowCapture && !isExistingImage; }
    /// Whether the base image is a part of the snapshot behind it.
    [[nodiscard]] bool isScreenRegion() const { return canAdjustSelection() && !fullSnapshotImage.isNull(); }
    /// Whether the result differs from the picture that was opened.
    [[nodiscard]] bool isEdited() const { return !annotations.empty() || background; }
    /// Where the snapshot lies in the view. On a scaled screen its last pixels may end within a point.
    [[nodiscard]] Rect snapshotFrame() const;
    /// Everything that will be in the file: the base image, or the canvas of its background.
    [[nodiscard]] const Rect &pictureFrame() const { return background ? background->canvas : displayedImageRect; }
    /// Shows the base image in a rectangle of the view. Annotations go with it, since they lie in its pixels.
    void showBaseImageIn(const Rect &rect);
    /// When the editor comes to a screen of another size: everything keeps its place on the snapshot.
    void resizeView(Size size);
    [[nodiscard]] Size baseImageSize() const { return sizeOf(baseImage.size()); }
};

[[nodiscard]] Point viewToImage(const CanvasState &state, Point viewPoint);
/// A view point in image pixels, pulled into the image; not rounded.
[[nodiscard]] Point clampedImagePoint(const CanvasState &state, Point viewPoint);
[[nodiscard]] Point imageToView(const CanvasState &state, Point imagePoint);
[[nodiscard]] Rect imageRectToViewRect(const CanvasState &state, const Rect &imageRect);

}
