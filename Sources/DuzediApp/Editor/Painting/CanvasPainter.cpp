#include "Editor/Painting/CanvasPainter.h"

#include "Editor/Canvas/BackgroundPlace.h"
#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Model/Handles.h"
#include "Editor/Painting/AnnotationPainter.h"
#include "Editor/Painting/PaintedBounds.h"
#include "Editor/Painting/TextChromePainter.h"
#include "Editor/Painting/TextPainter.h"
#include "Geometry/UpwardSpace.h"
#include "Glass/ColorSafety.h"
#include "Glass/RuzidizoPalette.h"

#include <QPainter>
#include <QPainterPath>

namespace duzedi {

namespace {

using RuzidizoPalette::selectionBlue;

UpwardSpace viewSpace(const CanvasState &state)
{
    return {state.viewSize.height};
}

QRectF viewRect(const CanvasState &state)
{
    return {0, 0, state.viewSize.width, state.viewSize.height};
}

/// What shows of annotations: nothing beyond the image, since it won't be in the file either.
QPainterPath pictureShape(const CanvasState &state)
{
    if (state.background)
        return backgroundToView(state).map(backgroundScene(state).contentShape());
    QPainterPath shape;
    shape.addRect(viewSpace(state).down(state.displayedImageRect));
    return shape;
}

/// The screen as it was, darker where it isn't captured.
void paintSurroundings(QPainter &painter, const CanvasState &state)
{
    const QRectF snapshot = viewSpace(state).down(state.snapshotFrame());
    if (!snapshot.adjusted(-1, -1, 1, 1).contains(viewRect(state))) // on a screen of another shape
        painter.fillRect(viewRect(state), Qt::black);
    painter.drawImage(snapshot, state.fullSnapshotImage);
    QPainterPath veil;
    veil.addRect(viewRect(state));
    if (state.background || state.phase == EditorPhase::adjustingSelection || !state.baseImage.hasAlphaChannel())
        veil.addRect(viewSpace(state).down(state.pictureFrame()));
    // The screenshot may have left its place there, where one would see it a second time.
    painter.fillPath(veil, withOpacity(Qt::black, state.background ? 0.6 : 0.28));
}

void paintFocusBorder(QPainter &painter, const CanvasState &state)
{
    const Rect border = state.displayedImageRect.snappedToPixels(state.pixelScale);
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(selectionBlue, 2, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
    painter.drawRect(viewSpace(state).down(border));
}

void paintHandle(QPainter &painter, const CanvasState &state, const Rect &handle)
{
    painter.setBrush(Qt::white);
    painter.setPen(QPen(selectionBlue, 1));
    painter.drawEllipse(viewSpace(state).down(handle.insetBy(0.5, 0.5)));
}

QPen dashedPen()
{
    QPen pen(withOpacity(selectionBlue, 0.9), 2, Qt::CustomDashLine, Qt::FlatCap, Qt::MiterJoin);
    pen.setDashPattern({3, 2}); // times the width
    return pen;
}

void paintNumberFrame(QPainter &painter, const CanvasState &state, const NumberAnnotation &number)
{
    const Rect square = Rect::centeredAt(number.center, {number.diameter, number.diameter});
    painter.setBrush(Qt::NoBrush);
    painter.setPen(dashedPen());
    painter.drawRect(viewSpace(state).down(imageRectToViewRect(state, square).insetBy(-4, -4)));
}

void paintRedactionDraft(QPainter &painter, const CanvasState &state, const RedactionAnnotation &redaction)
{
    painter.setBrush(withOpacity(selectionBlue, 0.08));
    painter.setPen(dashedPen());
    painter.drawRect(viewSpace(state).down(imageRectToViewRect(state, redaction.rect)));
}

void paintChrome(QPainter &painter, const CanvasState &state, const TextAnnotation &text)
{
    painter.save();
    painter.translate(0, state.viewSize.height);
    painter.scale(1, -1);
    paintTextChrome(painter, textChromeInView(state, text), state.pixelScale);
    painter.restore();
}

void paintSelectionHighlight(QPainter &painter, const CanvasState &state)
{
    if (const auto *number = selectedAnnotationAs<NumberAnnotation>(state))
        paintNumberFrame(painter, state, *number);
    if (const auto *text = selectedAnnotationAs<TextAnnotation>(state))
        paintChrome(painter, state, *text);
    for (const AnnotationHandle &handle : selectedAnnotationHandles(state))
        paintHandle(painter, state, handle.rect);
}

/// A draft is a little translucent, so that one sees what it is going to cover.
AnnotationItem translucent(AnnotationItem draft)
{
    std::visit(
        [](auto &kind) {
            if constexpr (requires { kind.color; })
                kind.color.setAlphaF(0.9F);
        },
        draft.payload);
    return draft;
}

}

PaintStyle screenStyle(const CanvasState &state)
{
    return {.scale = state.displayScale,
            .origin = state.displayedImageRect.origin(),
            .surfaceHeight = state.viewSize.height,
            .text = textLimits(state),
            .pictureScale = state.pictureScale,
            .minimumLineWidth = 1,
            .minimumDiameter = 14,
            .enhancesColors = state.enhancesColors,
            .fillsHaveGradients = true,
            .wholeArrowsHaveRims = false,
            .keepsBrushOpacity = true};
}

void CanvasPainter::paint(QPainter &painter, const CanvasState &state, const QRegion &region)
{
    if (state.displayedImageRect.isEmpty())
        return;
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    paintSurroundings(painter, state);
    if (state.background) {
        m_background.paint(painter, state);
    } else {
        // A region of the screen is there already, to the pixel, also where its edges lie within one.
        if (!state.isScreenRegion())
            painter.drawImage(viewSpace(state).down(state.displayedImageRect), state.baseImage);
        paintFocusBorder(painter, state);
    }
    if (state.phase == EditorPhase::adjustingSelection) {
        for (const CornerHandle &handle : handleRects(state.displayedImageRect, state.pixelScale))
            paintHandle(painter, state, handle.rect);
    }
    paintAnnotations(painter, state, region);
    if (state.activeText)
        paintChrome(painter, state, state.activeText->shownItem());
    paintSelectionHighlight(painter, state);
    painter.restore();
}

void CanvasPainter::paintAnnotations(QPainter &painter, const CanvasState &state, const QRegion &region)
{
    const PaintStyle style = screenStyle(state);
    const auto isVisible = [&](const AnnotationItem &item) {
        const Rect bounds = imageRectToViewRect(state, paintedBounds(item, style));
        return region.intersects(viewSpace(state).down(bounds).toAlignedRect());
    };
    painter.save();
    painter.setClipPath(pictureShape(state), Qt::IntersectClip);
    {
        AnnotationPainter annotations(painter, style, state.baseImage, m_patches);
        for (const AnnotationItem &item : state.annotations) {
            if (isVisible(item))
                annotations.paint(item);
        }
        if (state.draft && !state.draft->as<RedactionAnnotation>())
            annotations.paint(translucent(*state.draft));
    }
    if (const auto *redaction = state.draft ? state.draft->as<RedactionAnnotation>() : nullptr)
        paintRedactionDraft(painter, state, *redaction);
    painter.restore();
    if (state.activeText) {
        painter.save();
        painter.translate(viewSpace(state).down(style.origin));
        painter.scale(style.scale, -style.scale);
        paintActiveText(painter, *state.activeText, style.text, 1.5 / style.scale);
        painter.restore();
    }
}

}
