#pragma once

#include "Geometry/Rect.h"
#include "Input/InputOnlyWindow.h"
#include "X11/XEventWatch.h"

#include <QObject>
#include <QRegion>

#include <optional>

namespace duzedi {

/// Takes the mouse over a part of the screen without covering a pixel of it: what lies below can still be seen and
/// recorded. The keyboard stays where it is. Hidden at first; main thread only.
class InputArea : public QObject {
    Q_OBJECT

public:
    explicit InputArea(QObject *parent = nullptr);
    ~InputArea() override;

    /// In pixels of the root window; clicks pass through what isn't in the region.
    void setPixels(const QRegion &pixels);
    /// Above all windows.
    void show();
    void hide();
    /// By its name in the desktop's cursor theme: "grab", "crosshair", "text".
    void setCursor(const QByteArray &name);

    /// Whether one of them takes a click there, as a window of this program does.
    [[nodiscard]] static bool isAnyAt(Point global);

Q_SIGNALS:
    // In global points.
    void pressed(duzedi::Point position, Qt::MouseButton button, Qt::KeyboardModifiers modifiers);
    void dragged(duzedi::Point position, Qt::KeyboardModifiers modifiers); // moved while a button is down
    void released(duzedi::Point position, Qt::MouseButton button, Qt::KeyboardModifiers modifiers);

private:
    void handle(const xcb_generic_event_t &event);

    QRegion m_pixels;
    std::optional<InputOnlyWindow> m_window; // none without an X server
    XEventWatch m_events;
};

}
