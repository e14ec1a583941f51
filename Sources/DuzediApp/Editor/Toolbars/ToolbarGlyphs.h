#pragma once

#include "Editor/Model/AnnotationStyle.h"
#include "Glass/GlassIconButton.h"

namespace duzedi {

/// Icons of the editor's bars that show a tool or one of its options as it draws.
namespace ToolbarGlyphs {

[[nodiscard]] GlassIconButton::Glyph arrow(ArrowStyle style);
[[nodiscard]] GlassIconButton::Glyph redaction(RedactionMode mode);
[[nodiscard]] GlassIconButton::Glyph textTool();

}

}
