#pragma once

#include "Editor/Canvas/CanvasState.h"

namespace duzedi {

class TextInput;

struct CanvasPress {
    Point point; // of the view
    int clickCount = 1;
    bool isShifted = false;
};

/// The left button on the canvas: asks, in their order, everything that can be grabbed there.
class CanvasPointer {
public:
    enum class Outcome { done, doubleClickedPicture };

    CanvasPointer(CanvasState &state, TextInput &text);

    Outcome press(const CanvasPress &press);
    void drag(Point point);
    void release();

    /// Whether this is a double click on a bare part of the picture, which the user can give a meaning. Its first
    /// click has to be one of the canvas, too.
    [[nodiscard]] bool isDoubleClickOnPicture(const CanvasPress &press) const;
    /// To be told of every press on the picture.
    void notePress(Point point);

private:
    bool pressActiveText(const CanvasPress &press);

    CanvasState &m_state;
    TextInput &m_text;
    bool m_hasReceivedPress = false;
};

}
