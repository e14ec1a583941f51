#include "Editor/Input/CanvasPointer.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Input/AnnotationGestures.h"
#include "Editor/Input/ClosingGuard.h"
#include "Editor/Input/SelectionAdjusting.h"
#include "Editor/Input/TextInput.h"

namespace duzedi {

CanvasPointer::CanvasPointer(CanvasState &state, TextInput &text)
    : m_state(state)
    , m_text(text)
{
}

bool CanvasPointer::isDoubleClickOnPicture(const CanvasPress &press) const
{
    return press.clickCount > 1 && m_hasReceivedPress && !ClosingGuard::hasActiveMouseGesture(m_state)
        && m_state.interactionMode == EditorInteractionMode::annotation && !m_state.activeText
        && m_state.displayedImageRect.contains(press.point)
        && !annotationHit(m_state, viewToImage(m_state, press.point));
}

void CanvasPointer::notePress(Point point)
{
    m_hasReceivedPress = m_hasReceivedPress || m_state.displayedImageRect.contains(point);
}

CanvasPointer::Outcome CanvasPointer::press(const CanvasPress &press)
{
    const Point point = press.point;
    const bool isDoubleClick = isDoubleClickOnPicture(press);
    notePress(point);
    if (pressActiveText(press) || pressSelectionHandle(m_state, point) || pressTextChrome(m_state, point)
        || pressAnnotationHandle(m_state, point))
        return Outcome::done;
    const bool isInside = m_state.displayedImageRect.contains(point);
    const bool isAdjusting = m_state.phase == EditorPhase::adjustingSelection && !m_state.selectedTool;
    if (isInside && !isAdjusting) {
        m_state.phase = EditorPhase::annotating;
        if (pressAnnotation(m_state, point, press.clickCount))
            return Outcome::done;
    }
    if (isDoubleClick)
        return Outcome::doubleClickedPicture;
    if (!isInside)
        selectAnnotation(m_state, std::nullopt);
    else if (!pressSelection(m_state, point))
        pressPicture(m_state, point);
    return Outcome::done;
}

/// A press beside the text that is typed ends typing, and then counts as any other.
bool CanvasPointer::pressActiveText(const CanvasPress &press)
{
    if (!m_state.activeText)
        return false;
    if (pressTextChrome(m_state, press.point))
        return true;
    if (hitTarget(textChromeInView(m_state, m_state.activeText->shownItem()), press.point)) {
        m_text.press(press.point, press.clickCount, press.isShifted);
        return true;
    }
    commitActiveText(m_state);
    return false;
}

void CanvasPointer::drag(Point point)
{
    if (!m_state.selectionInteraction.isNone())
        dragSelection(m_state, point);
    else if (std::holds_alternative<InteractionState::SelectingText>(m_state.interaction.value))
        m_text.drag(point);
    else
        dragAnnotations(m_state, point);
}

void CanvasPointer::release()
{
    if (!m_state.selectionInteraction.isNone())
        releaseSelection(m_state);
    else
        releaseAnnotations(m_state);
}

}
