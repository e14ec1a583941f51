#pragma once

#include "Editor/Model/Annotation.h"
#include "Editor/Model/AnnotationCommand.h"
#include "Editor/Model/AnnotationStyle.h"
#include "Editor/Model/Interaction.h"
#include "Geometry/Rect.h"

#include <QImage>

#include <optional>
#include <vector>

namespace duzedi {

/// The text being typed. An existing annotation is out of the list for that time.
struct ActiveTextEdit {
    QUuid id;
    std::optional<TextAnnotation> originalItem;
    std::optional<std::size_t> originalIndex;

    QString text;
    Point origin; // image pixels, lower left of the unrotated box
    double rotation = 0;
    std::optional<double> layoutWidth; // image pixels, once the user chose one
};

/// Everything the editor's canvas shows, as a plain value: painters read it, input changes it.
struct CanvasState {
    QImage baseImage; // what is annotated
    Rect displayedImageRect; // where it is shown, in view points
    double displayScale = 1; // view points a pixel of the image
    bool isWindowCapture = false;
    bool enhancesColors = false; // the user's preference for halo and depth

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

    [[nodiscard]] Size baseImageSize() const
    {
        return {static_cast<double>(baseImage.width()), static_cast<double>(baseImage.height())};
    }
};

/// A view point in image pixels, pulled into the image; not rounded.
[[nodiscard]] Point clampedImagePoint(const CanvasState &state, Point viewPoint);
[[nodiscard]] Point imageToView(const CanvasState &state, Point imagePoint);
[[nodiscard]] Rect imageRectToViewRect(const CanvasState &state, const Rect &imageRect);

}
