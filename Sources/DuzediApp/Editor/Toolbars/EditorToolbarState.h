#pragma once

#include "Editor/Model/AnnotationStyle.h"

#include <QColor>

#include <optional>
#include <vector>

namespace duzedi {

/// What the editor's bars show.
struct EditorToolbarState {
    std::optional<AnnotationTool> selectedTool;
    AnnotationStyle style;
    double strokeWidth = 4; // of the selected tool
    std::vector<QColor> recentColors;
    bool canUndo = false;
    bool canTranslate = true;
    bool isBackgroundSelected = false; // applied, or its panel is open
    bool isTextRecognitionSelected = false;

    bool operator==(const EditorToolbarState &) const = default;
};

}
