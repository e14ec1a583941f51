#include "Editor/Canvas/CanvasAnnotations.h"

#include "Editor/Canvas/CanvasStyle.h"
#include "Editor/Model/AnnotationSizes.h"

#include <algorithm>

namespace duzedi {

namespace {

void undo(CanvasState &state, const AnnotationCommand::Add &command)
{
    std::erase_if(state.annotations, [&](const AnnotationItem &item) { return item.id() == command.id; });
    if (state.selectedAnnotationID == command.id)
        state.selectedAnnotationID.reset();
}

void undo(CanvasState &state, const AnnotationCommand::Remove &command)
{
    const auto index = std::min(command.index, state.annotations.size());
    state.annotations.insert(state.annotations.begin() + static_cast<std::ptrdiff_t>(index), command.item);
    state.selectedAnnotationID = command.item.id();
}

void undo(CanvasState &state, const AnnotationCommand::Replace &command)
{
    if (const auto index = indexOfAnnotation(state, command.after.id())) {
        state.annotations[*index] = command.before;
        state.selectedAnnotationID = command.before.id();
    }
}

}

std::optional<std::size_t> indexOfAnnotation(const CanvasState &state, QUuid id)
{
    const auto found = std::find_if(state.annotations.begin(), state.annotations.end(),
                                    [id](const AnnotationItem &item) { return item.id() == id; });
    if (found == state.annotations.end())
        return std::nullopt;
    return static_cast<std::size_t>(found - state.annotations.begin());
}

const AnnotationItem *annotationWithID(const CanvasState &state, QUuid id)
{
    const auto index = indexOfAnnotation(state, id);
    return index ? &state.annotations[*index] : nullptr;
}

const AnnotationItem *selectedAnnotation(const CanvasState &state)
{
    return state.selectedAnnotationID ? annotationWithID(state, *state.selectedAnnotationID) : nullptr;
}

void selectAnnotation(CanvasState &state, std::optional<QUuid> id)
{
    state.selectedAnnotationID = id;
    adoptSelectedStyle(state);
}

void appendAnnotation(CanvasState &state, AnnotationItem item)
{
    const QUuid id = item.id();
    state.annotations.push_back(std::move(item));
    state.undoStack.push_back({AnnotationCommand::Add{id}});
    selectAnnotation(state, id);
}

void updateAnnotation(CanvasState &state, AnnotationItem item)
{
    const QUuid id = item.id();
    if (const auto index = indexOfAnnotation(state, id)) {
        state.annotations[*index] = std::move(item);
        selectAnnotation(state, id);
    }
}

void recordReplacement(CanvasState &state, const AnnotationItem &before)
{
    const AnnotationItem *after = annotationWithID(state, before.id());
    if (after && !after->isEffectivelyEqual(before))
        state.undoStack.push_back({AnnotationCommand::Replace{before, *after}});
}

void deleteSelectedAnnotation(CanvasState &state)
{
    const auto index =
        state.selectedAnnotationID ? indexOfAnnotation(state, *state.selectedAnnotationID) : std::nullopt;
    if (!index)
        return;
    state.undoStack.push_back({AnnotationCommand::Remove{state.annotations[*index], *index}});
    state.annotations.erase(state.annotations.begin() + static_cast<std::ptrdiff_t>(*index));
    state.selectedAnnotationID.reset();
}

void appendNumberAnnotation(CanvasState &state, Point center)
{
    std::int64_t highest = 0;
    for (const AnnotationItem &item : state.annotations) {
        if (const auto *number = item.as<NumberAnnotation>())
            highest = std::max(highest, number->value);
    }
    appendAnnotation(state,
                     {NumberAnnotation{.id = QUuid::createUuid(),
                                       .center = center,
                                       .value = highest + 1,
                                       .color = state.style.color,
                                       .diameter = newNumberDiameter}});
}

void undoLastCommand(CanvasState &state)
{
    if (state.undoStack.empty())
        return;
    const AnnotationCommand command = std::move(state.undoStack.back());
    state.undoStack.pop_back();
    std::visit([&](const auto &kind) { undo(state, kind); }, command.value);
}

}
