#pragma once

#include "Clipboard/Clipboard.h"
#include "Editor/Window/ScreenshotEditorContentView.h"

#include <QEvent>

namespace duzedi::testing {

/// Somebody who uses an editor's canvas. Places are points of the view, which has the size and the pixels of its
/// screen; the captured rectangle is (100, 100, 400, 300) unless the options say otherwise.
class CanvasUser {
public:
    explicit CanvasUser(ScreenshotEditorOptions options = screenCapture());

    /// A capture of a screen on which every pixel has a colour of its own.
    static ScreenshotEditorOptions screenCapture();

    void press(Point point, int clicks = 1, Qt::MouseButton button = Qt::LeftButton);
    void move(Point point);
    void release(Point point);
    void click(Point point) { drag({point}); }
    void doubleClick(Point point);
    void drag(const std::vector<Point> &points);
    /// "Ctrl+Z", "Left", "Shift+End" …
    void keys(const std::vector<const char *> &strokes);
    void type(const QString &text);
    /// Clicks the button of a bar.
    void choose(const QString &toolTip);
    void choose(AnnotationTool tool);

    [[nodiscard]] const CanvasState &state() const { return canvas.state(); }
    template <typename Kind>
    [[nodiscard]] const Kind &annotation(std::size_t index = 0) const
    {
        return std::get<Kind>(state().annotations.at(index).payload);
    }

    Clipboard clipboard;
    ScreenshotEditorContentView canvas;

private:
    void send(QEvent::Type type, Point point, Qt::MouseButton button, Qt::MouseButtons buttons);
};

}
