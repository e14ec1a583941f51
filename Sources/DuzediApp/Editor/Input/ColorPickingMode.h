#pragma once

#include "Editor/Canvas/CanvasState.h"
#include "Editor/Input/CanvasMode.h"
#include "Editor/Model/BackgroundEyedropperSession.h"

#include <QColor>

#include <functional>

namespace duzedi {

/// Picks a colour from what the canvas shows, with a loupe beside the pointer. Keys wait until it is picked.
class ColorPickingMode : public CanvasMode {
public:
    explicit ColorPickingMode(CanvasState &state);

    /// `onPicked` isn't called when the user gives it up. Returns whether there is a picture to pick from.
    bool start(BackgroundEyedropperScope scope, Point pointer, std::function<void(const QColor &)> onPicked);

    Outcome press(const CanvasPress &press) override;
    void drag(Point point) override { hover(point); }
    void hover(Point point) override;
    bool pressKey(const QKeyEvent &event) override;
    void leave() override;
    [[nodiscard]] Qt::CursorShape cursor(Point point) const override;
    void paint(QPainter &painter) const override;

private:
    void end();
    void repaintLoupe();

    CanvasState &m_state;
    BackgroundEyedropperSession m_session;
    std::function<void(const QColor &)> m_onPicked;
};

}
