#pragma once

#include "Editor/Model/AnnotationStyle.h"
#include "Preferences/AppPreferences.h"

#include <optional>

/// What the editor remembers of the user's style from one screenshot to the next.
namespace duzedi::AnnotationStyleMemory {

[[nodiscard]] AnnotationStyle rememberedStyle(const AppPreferences &preferences);

void rememberColor(AppPreferences &preferences, const QColor &color);
/// The width also counts for every tool that has none of its own yet.
void rememberStrokeWidth(AppPreferences &preferences, double width, AnnotationTool tool);
void rememberTextFontSize(AppPreferences &preferences, double size);

}
