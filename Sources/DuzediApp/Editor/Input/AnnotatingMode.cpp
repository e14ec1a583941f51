#include "Editor/Input/AnnotatingMode.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasHits.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Input/AnnotationGestures.h"
#include "Editor/Input/CanvasCursor.h"
#include "Editor/Input/ClosingGuard.h"
#include "Editor/Input/SelectionAdjusting.h"
#include "Editor/Input/TextInput.h"
#include "Shell/Log/RuntimeLogger.h"

#include <QKeyEvent>

namespace duzedi {

AnnotatingMode::AnnotatingMode(CanvasState &state, TextInput &text)
    : m_state(state)
    , m_text(text)
{
}

CanvasMode::Outcome AnnotatingMode::press(const CanvasPress &press)
{
    const bool isDoubleClick = isDoubleClickOnPicture(press);
    m_hasReceivedPress = m_hasReceivedPress || m_state.displayedImageRect.contains(press.point);
    const bool isTaken = press.button == Qt::LeftButton && pressAnnotations(press);
    if (isDoubleClick && !isTaken)
        return Outcome::doubleClickedPicture;
    if (press.button != Qt::LeftButton || isTaken)
        return Outcome::done;
    if (!m_state.displayedImageRect.contains(press.point))
        selectAnnotation(m_state, std::nullopt);
    else if (!pressSelection(m_state, press.point))
        pressPicture(m_state, press.point);
    return Outcome::done;
}

/// Its first click has to be one of the canvas, too.
bool AnnotatingMode::isDoubleClickOnPicture(const CanvasPress &press) const
{
    return press.clickCount > 1 && m_hasReceivedPress && !ClosingGuard::hasActiveMouseGesture(m_state)
        && !m_state.activeText && !(m_state.background && m_state.background->isPanelOpen)
        && m_state.displayedImageRect.contains(press.point)
        && !annotationHit(m_state, viewToImage(m_state, press.point));
}

/// What is there already, with its handles. Returns whether something was grabbed.
bool AnnotatingMode::pressAnnotations(const CanvasPress &press)
{
    const Point point = press.point;
    if (pressActiveText(press) || pressSelectionHandle(m_state, point) || pressTextChrome(m_state, point)
        || pressAnnotationHandle(m_state, point))
        return true;
    const bool isAdjusting = m_state.phase == EditorPhase::adjustingSelection && !m_state.selectedTool;
    if (isAdjusting || !m_state.displayedImageRect.contains(point))
        return false;
    m_state.phase = EditorPhase::annotating;
    return pressAnnotation(m_state, point, press.clickCount);
}

/// A press beside the text that is typed ends typing, and then counts as any other.
bool AnnotatingMode::pressActiveText(const CanvasPress &press)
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

void AnnotatingMode::drag(Point point)
{
    if (!m_state.selectionInteraction.isNone())
        dragSelection(m_state, point);
    else if (std::holds_alternative<InteractionState::SelectingText>(m_state.interaction.value))
        m_text.drag(point);
    else
        dragAnnotations(m_state, point);
}

void AnnotatingMode::release()
{
    if (!m_state.selectionInteraction.isNone())
        releaseSelection(m_state);
    else
        releaseAnnotations(m_state);
}

/// A text that is typed needs every key.
bool AnnotatingMode::pressKey(const QKeyEvent &event)
{
    if (!m_state.activeText)
        return false;
    const bool isReturn = event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter;
    const bool withCommandOnly = (event.modifiers() & ~Qt::KeypadModifier) == Qt::ControlModifier;
    if (event.key() == Qt::Key_Escape || (isReturn && withCommandOnly))
        commitActiveText(m_state);
    else
        m_text.keyPressed(event);
    return true;
}

bool AnnotatingMode::takeHotkey(EditorHotkeyAction action, const QString &source)
{
    if (!m_state.activeText)
        return false;
    RuntimeLogger::log(QStringLiteral("editor hotkey ignored action=%1 source=%2 reason=activeTextEditor")
                           .arg(rawValue(action), source));
    return true;
}

Qt::CursorShape AnnotatingMode::cursor(Point point) const
{
    return canvasCursor(m_state, point);
}

}
