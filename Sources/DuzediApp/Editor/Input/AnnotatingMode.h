#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Input/CanvasMode.h"

namespace duzedi {

class TextInput;

/// Draws, changes and types annotations, and adjusts the captured rectangle. A press asks, in their order, everything
/// that can be grabbed there.
class AnnotatingMode : public CanvasMode {
public:
    AnnotatingMode(CanvasState &state, TextInput &text);

    Outcome press(const CanvasPress &press) override;
    void drag(Point point) override;
    void release() override;
    bool pressKey(const QKeyEvent &event) override;
    bool takeHotkey(EditorHotkeyAction action, const QString &source) override;
    [[nodiscard]] Qt::CursorShape cursor(Point point) const override;

private:
    [[nodiscard]] bool isDoubleClickOnPicture(const CanvasPress &press) const;
    bool pressAnnotations(const CanvasPress &press);
    bool pressActiveText(const CanvasPress &press);

    CanvasState &m_state;
    TextInput &m_text;
    bool m_hasReceivedPress = false; // on the picture
};

}
