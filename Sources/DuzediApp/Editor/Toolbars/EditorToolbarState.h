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
    double strokeWidth = 0; // of the selected tool
    std::vector<QColor> recentColors;
    bool canUndo = false;

    bool operator==(const EditorToolbarState &) const = default;
};

}
