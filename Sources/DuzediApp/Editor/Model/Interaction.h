#pragma once

#include "Editor/Model/Annotation.h"
#include "Values/TextEnum.h"

#include <variant>

namespace duzedi {

/// The handles of a rectangle. The top ones lie at the minimum y, the left ones at the minimum x.
DUZEDI_TEXT_ENUM(ResizeCorner, topLeft, top, topRight, right, bottomLeft, bottom, bottomRight, left)

DUZEDI_TEXT_ENUM(LinearAnnotationEndpoint, start, end)

/// In `adjustingSelection` the captured rectangle itself can still be moved and resized.
DUZEDI_TEXT_ENUM(EditorPhase, adjustingSelection, annotating)
/// Who has the pointer and the keyboard on the canvas.
DUZEDI_TEXT_ENUM(EditorInteractionMode, annotation, colorPicking, classicOCR)

/// What a new editor does at once.
enum class ScreenshotEditorInitialInteractionMode { normal, textRecognition, translate };

/// The gesture on the captured rectangle, in view points.
struct SelectionInteraction {
    struct None { };
    struct Moving {
        Point offset; // of the press from the rectangle's origin
        Rect originalRect;
    };
    struct Resizing {
        ResizeCorner corner = ResizeCorner::topLeft;
        Rect originalRect;
    };

    std::variant<None, Moving, Resizing> value = None{};

    [[nodiscard]] bool isNone() const { return std::holds_alternative<None>(value); }
};

/// What can be dragged of a selected annotation: a corner or edge of a shape or marker, or the end of a line or arrow.
using AnnotationHandlePart = std::variant<ResizeCorner, LinearAnnotationEndpoint>;

/// The gesture on annotations between a press and its release. Points are image pixels. What was there at the press is
/// kept, so that each step is computed from it. While a text is typed, the gesture changes that text.
struct InteractionState {
    struct None { };
    struct Drawing {
        Point origin; // of the draft
    };
    struct Dragging {
        Point startPoint;
        AnnotationItem originalItem;
    };
    struct MovingHandle {
        AnnotationHandlePart part;
        AnnotationItem originalItem;
    };
    struct ResizingText {
        Point startPoint;
        TextAnnotation originalItem;
        double originalWidth = 0;
    };
    struct RotatingText {
        Point center;
        double startAngle = 0;
        TextAnnotation originalItem;
    };
    /// Letters or words of the typed text.
    struct SelectingText {
        int from = 0; // what the press selected
        int to = 0;
    };

    /// The whole screenshot on its background.
    struct MovingPicture {
        Point startPoint; // of the view
        Point originalOrigin; // on the canvas
    };

    std::variant<None, Drawing, Dragging, MovingHandle, ResizingText, RotatingText, SelectingText, MovingPicture>
        value = None{};

    [[nodiscard]] bool isNone() const { return std::holds_alternative<None>(value); }
};

}
