#include "Editor/Input/ActiveText.h"

#include "Editor/Canvas/CanvasAnnotations.h"
#include "Editor/Canvas/TextPlace.h"
#include "Editor/Model/Rotation.h"

#include <QGuiApplication>
#include <QInputMethod>

#include <algorithm>
#include <utility>

namespace duzedi {

namespace {

/// Where a box starts that shows its point `inBox` at `seenAt`.
Point originShowing(Point inBox, Point seenAt, Size size, double rotation)
{
    const Point toCenter{size.width / 2, size.height / 2};
    return seenAt - toCenter - rotated(inBox - toCenter, {}, rotation);
}

int leadingSpaces(const QString &text)
{
    const auto letter = std::find_if(text.begin(), text.end(), [](QChar c) { return !c.isSpace(); });
    return static_cast<int>(letter - text.begin());
}

/// Without the white space around it, and with its letters where they were.
TextAnnotation trimmed(const CanvasState &state, const TextAnnotation &typed)
{
    TextAnnotation text = typed;
    text.text = typed.text.trimmed();
    if (text.text.isEmpty() || text.text == typed.text)
        return text;
    const auto before = textBlock(typed, textLimits(state));
    const auto after = textBlock(text, textLimits(state));
    const Rect box = Rect::at(typed.origin, before->size());
    const Rect first = before->caretRect(leadingSpaces(typed.text));
    const Point seenAt = rotated(box.origin() + first.origin(), box.center(), typed.rotation);
    text.origin = originShowing(after->caretRect(0).origin(), seenAt, after->size(), text.rotation);
    return text;
}

void removeEmptied(CanvasState &state, const ActiveTextEdit &edit)
{
    if (!edit.originalItem)
        return;
    state.selectedAnnotationID.reset();
    state.undoStack.push_back({AnnotationCommand::Remove{{*edit.originalItem}, edit.originalIndex.value_or(0)}});
}

void putBack(CanvasState &state, const ActiveTextEdit &edit, TextAnnotation text)
{
    // Typing a letter and deleting it leaves the last decimals of a turned text elsewhere.
    if (distance(text.origin, edit.originalItem->origin) < 0.01)
        text.origin = edit.originalItem->origin;
    const auto index = std::min(edit.originalIndex.value_or(0), state.annotations.size());
    state.annotations.insert(state.annotations.begin() + static_cast<std::ptrdiff_t>(index), {text});
    recordReplacement(state, {*edit.originalItem});
    selectAnnotation(state, text.id);
}

}

void beginNewText(CanvasState &state, Point origin)
{
    commitActiveText(state);
    TextAnnotation text{.id = QUuid::createUuid(),
                        .origin = origin,
                        .text = {},
                        .color = state.style.color,
                        .fontSize = state.style.textFontSize,
                        .layoutWidth = {}};
    text.origin = originInsideImage(state, text);
    state.selectedAnnotationID.reset();
    state.activeText = ActiveTextEdit{.item = text, .originalItem = {}, .originalIndex = {}, .composition = {}};
}

void beginEditingText(CanvasState &state, QUuid id)
{
    commitActiveText(state);
    const auto index = indexOfAnnotation(state, id);
    const auto *text = index ? state.annotations[*index].as<TextAnnotation>() : nullptr;
    if (!text)
        return;
    const int end = static_cast<int>(text->text.size());
    state.activeText = ActiveTextEdit{.item = *text,
                                      .originalItem = *text,
                                      .originalIndex = *index,
                                      .caret = end,
                                      .selectionAnchor = end,
                                      .composition = {}};
    state.annotations.erase(state.annotations.begin() + static_cast<std::ptrdiff_t>(*index));
    state.selectedAnnotationID.reset();
}

void changeActiveText(CanvasState &state, const std::function<void(ActiveTextEdit &)> &change)
{
    ActiveTextEdit &edit = *state.activeText;
    const TextAnnotation before = edit.shownItem();
    change(edit);
    edit.item.origin = originAfterChange(state, before, edit.shownItem());
}

void endComposition(CanvasState &state)
{
    if (!state.activeText || state.activeText->composition.isEmpty())
        return;
    const ActiveTextEdit before = *state.activeText;
    // Some input methods type it now. Others do nothing, and would go on with it in the next text.
    QGuiApplication::inputMethod()->commit();
    QGuiApplication::inputMethod()->reset();
    const bool wasTyped = state.activeText->item.text != before.item.text;
    changeActiveText(state, [&](ActiveTextEdit &edit) {
        edit.composition = {};
        if (wasTyped)
            return;
        edit.item.text.insert(edit.caret, before.composition.text);
        edit.caret = edit.selectionAnchor = edit.caret + static_cast<int>(before.composition.text.size());
    });
}

void commitActiveText(CanvasState &state)
{
    if (!state.activeText)
        return;
    endComposition(state);
    const ActiveTextEdit edit = *std::exchange(state.activeText, std::nullopt);
    TextAnnotation text = trimmed(state, edit.item);
    if (text.text.isEmpty())
        removeEmptied(state, edit);
    else if (edit.originalItem)
        putBack(state, edit, std::move(text));
    else
        appendAnnotation(state, {std::move(text)});
}

Point pointInActiveText(const CanvasState &state, Point viewPoint)
{
    const TextAnnotation shown = state.activeText->shownItem();
    const Rect box = textBox(shown, textLimits(state));
    return rotated(viewToImage(state, viewPoint), box.center(), -shown.rotation) - box.origin();
}

double maximumTextWidth(const CanvasState &state)
{
    return std::max(minimumTextWidth, textLimits(state).automaticWidth);
}

TextAnnotation textWithWidth(const CanvasState &state, TextAnnotation text, double width)
{
    const Rect box = textBox(text, textLimits(state));
    text.layoutWidth = std::clamp(width, minimumTextWidth, maximumTextWidth(state));
    text.origin = originKeepingTopLeft(box, textBox(text, textLimits(state)).size(), text.rotation);
    return text;
}

}
