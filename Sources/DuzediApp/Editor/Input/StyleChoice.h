#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Preferences/AppPreferences.h"

#include <functional>

namespace duzedi {

using PreferencesChange = std::function<void(AppPreferences &)>;

/// What the user chooses in the bars: it becomes the current style, restyles what is selected or typed, and is
/// remembered for the next editor.
class StyleChoice {
public:
    /// `remember` makes a change in every copy of the preferences.
    StyleChoice(CanvasState &state, std::function<void(const PreferencesChange &)> remember);

    void selectColor(const QColor &color);
    void selectTextFontSize(double size);
    void selectStrokeWidth(double width);

    // While the colour picker is open its colours are only tried out; closing it settles on the last one.
    void beginPicking();
    void previewColor(const QColor &color);
    void endPicking();

private:
    CanvasState &m_state;
    std::function<void(const PreferencesChange &)> m_remember;
    std::optional<AnnotationItem> m_textBeforePicking;
    bool m_hasPreviewed = false;
};

}
