#pragma once

#include "Editor/Model/Annotation.h"
#include "Editor/Model/TextChromeGeometry.h"
#include "Values/TextEnum.h"

#include <optional>
#include <variant>

namespace duzedi {

/// The handles of a rectangle. The top ones lie at the minimum y, the left ones at the minimum x.
DUZEDI_TEXT_ENUM(ResizeCorner, topLeft, top, topRight, right, bottomLeft, bottom, bottomRight, left)

DUZEDI_TEXT_ENUM(LinearAnnotationEndpoint, start, end)

/// In `adjustingSelection` the captured rectangle itself can still be moved and resized.
DUZEDI_TEXT_ENUM(EditorPhase, adjustingSelection, annotating)
DUZEDI_TEXT_ENUM(EditorInteractionMode, annotation, classicOCR, liveText)
DUZEDI_TEXT_ENUM(ScreenshotEditorInitialInteractionMode, normal, textRecognition, classicOCR, translate)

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

/// The gesture on annotations between a press and its release. Points are image pixels unless they say
/// otherwise. What was there at the press is kept, so each step is computed from it.
struct InteractionState {
    struct None { };
    struct DrawingShape {
        Point origin;
    };
    struct DrawingArrow {
        Point origin;
    };
    struct DrawingLine {
        Point origin;
    };
    struct DrawingRedaction {
        Point origin;
        RedactionMode mode = RedactionMode::blur;
    };
    struct DrawingStroke {
        StrokeMode mode = StrokeMode::brush;
    };
    struct Dragging {
        QUuid annotationID;
        Point startPoint;
        AnnotationItem originalItem;
    };
    struct DraggingActiveText {
        Point startPoint; // view
        Point originalOrigin;
    };
    struct ResizingActiveText {
        Point startPoint; // view
        std::optional<double> originalLayoutWidth;
        TextChromeGeometry originalGeometry; // view
    };
    struct RotatingActiveText {
        double startAngle = 0;
        double originalRotation = 0;
    };
    struct ResizingRectangle {
        ResizeCorner corner = ResizeCorner::topLeft;
        RectangleAnnotation originalItem;
    };
    struct ResizingNumber {
        ResizeCorner corner = ResizeCorner::topLeft;
        NumberAnnotation originalItem;
    };
    struct ResizingArrowEndpoint {
        LinearAnnotationEndpoint endpoint = LinearAnnotationEndpoint::start;
        ArrowAnnotation originalItem;
    };
    struct ResizingLineEndpoint {
        LinearAnnotationEndpoint endpoint = LinearAnnotationEndpoint::start;
        LineAnnotation originalItem;
    };
    struct ResizingText {
        TextAnnotation originalItem;
    };
    struct RotatingText {
        TextAnnotation originalItem;
        Point center;
        double startAngle = 0;
    };

    std::variant<None, DrawingShape, DrawingArrow, DrawingLine, DrawingRedaction, DrawingStroke, Dragging,
                 DraggingActiveText, ResizingActiveText, RotatingActiveText, ResizingRectangle, ResizingNumber,
                 ResizingArrowEndpoint, ResizingLineEndpoint, ResizingText, RotatingText>
        value = None{};

    [[nodiscard]] bool isNone() const { return std::holds_alternative<None>(value); }
};

}
