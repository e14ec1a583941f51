#include "Editor/Input/StyleChoice.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/CanvasStyle.h"
#include "Editor/Input/ActiveText.h"
#include "Editor/Model/AnnotationStyleMemory.h"

#include <utility>

namespace duzedi {

StyleChoice::StyleChoice(CanvasState &state, std::function<void(const PreferencesChange &)> remember)
    : m_state(state)
    , m_remember(std::move(remember))
{
}

void StyleChoice::selectColor(const QColor &color)
{
    chooseColor(m_state, color, true);
    m_remember([color](AppPreferences &preferences) { AnnotationStyleMemory::rememberColor(preferences, color); });
}

void StyleChoice::selectTextFontSize(double size)
{
    chooseTextFontSize(m_state, size);
    const double chosen = m_state.style.textFontSize;
    if (m_state.activeText)
        changeActiveText(m_state, [chosen](ActiveTextEdit &edit) { edit.item.fontSize = chosen; });
    m_remember(
        [chosen](AppPreferences &preferences) { AnnotationStyleMemory::rememberTextFontSize(preferences, chosen); });
}

void StyleChoice::selectStrokeWidth(double width)
{
    if (const auto choice = chooseStrokeWidth(m_state, width)) {
        m_remember([choice](AppPreferences &preferences) {
            AnnotationStyleMemory::rememberStrokeWidth(preferences, choice->width, choice->tool);
        });
    }
}

void StyleChoice::beginPicking()
{
    m_hasPreviewed = false;
    m_textBeforePicking.reset();
    if (selectedAnnotationAs<TextAnnotation>(m_state))
        m_textBeforePicking = *selectedAnnotation(m_state);
}

void StyleChoice::previewColor(const QColor &color)
{
    chooseColor(m_state, color, false);
    m_hasPreviewed = true;
}

void StyleChoice::endPicking()
{
    const auto text = std::exchange(m_textBeforePicking, std::nullopt);
    if (!std::exchange(m_hasPreviewed, false))
        return;
    const QColor color = m_state.style.color;
    m_remember([color](AppPreferences &preferences) { AnnotationStyleMemory::rememberColor(preferences, color); });
    if (text && m_state.selectedAnnotationID == text->id())
        recordReplacement(m_state, *text);
}

}
