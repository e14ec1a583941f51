#pragma once

#include "Geometry/Rect.h"
#include "Hotkeys/HotkeyConfiguration.h"

#include <QRegion>

#include <utility>

class QKeyEvent;
class QPainter;

namespace duzedi {

struct CanvasPress {
    Point point; // of the view
    int clickCount = 1;
    bool isShifted = false;
    Qt::MouseButton button = Qt::LeftButton; // or the right one
};

/// What the pointer and the keyboard do on the canvas. The state's `interactionMode` says which mode has them, and
/// whoever changes it turns to another one. A mode lives as long as its canvas, which shows the state anew after each
/// of the events below. Points are view points.
class CanvasMode {
public:
    enum class Outcome { done, doubleClickedPicture };

    CanvasMode() = default;
    virtual ~CanvasMode() = default;
    CanvasMode(const CanvasMode &) = delete;
    CanvasMode &operator=(const CanvasMode &) = delete;

    /// A double click on a bare part of the picture is left to the canvas, since it can end the editor.
    virtual Outcome press(const CanvasPress &press) = 0;
    /// With the left button.
    virtual void drag(Point) { }
    virtual void release() { }
    /// Without a button. The state isn't shown anew after it: what looks different goes to `repaint`.
    virtual void hover(Point) { }
    /// Returns whether it was a key of this mode. The others have their meaning for the whole editor.
    virtual bool pressKey(const QKeyEvent &) { return false; }
    /// One of the editor's shortcuts, before it ends the editor. Returns whether it means something else here; `source`
    /// goes to the log.
    virtual bool takeHotkey(EditorHotkeyAction, const QString & /*source*/) { return false; }
    /// The canvas has turned to another mode.
    virtual void leave() { }

    [[nodiscard]] virtual Qt::CursorShape cursor(Point point) const = 0;
    /// Over the picture and its annotations, in points from the upper left of the view.
    virtual void paint(QPainter &) const { }
    /// What `paint` shows differently since the last call.
    [[nodiscard]] QRegion takeRepainted() { return std::exchange(m_repainted, {}); }

protected:
    void repaint(const QRegion &region) { m_repainted += region; }

private:
    QRegion m_repainted;
};

}
