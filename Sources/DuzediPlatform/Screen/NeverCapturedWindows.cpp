#include "Screen/NeverCapturedWindows.h"

#include <QEvent>
#include <QWidget>
#include <QWindow>

#include <algorithm>
#include <mutex>
#include <vector>

namespace duzedi {

namespace {

using Clock = std::chrono::steady_clock;

constexpr std::chrono::milliseconds longestFade{250};

struct Trace {
    QRect pixels;
    Clock::time_point until;
};

std::mutex mutex;
std::set<XWindow> known;
std::vector<Trace> traces;

/// Qt makes some windows anew without telling their widget: tool tips, when they change the screen.
XWindow currentWindow(const QWidget &widget)
{
    const QWindow *window = widget.internalWinId() ? widget.windowHandle() : nullptr;
    return window && window->handle() ? static_cast<XWindow>(window->winId()) : 0;
}

QRect pixelsOf(XWindow window)
{
    XConnection *x = XConnection::ofThisThread();
    if (!x)
        return {};
    const auto sizeCookie = xcb_get_geometry(*x, window);
    const auto placeCookie = xcb_translate_coordinates(*x, window, x->root(), 0, 0);
    const XReply<xcb_get_geometry_reply_t> size(xcb_get_geometry_reply(*x, sizeCookie, nullptr));
    const XReply<xcb_translate_coordinates_reply_t> place(xcb_translate_coordinates_reply(*x, placeCookie, nullptr));
    x->dropEvents();
    return size && place ? QRect(place->dst_x, place->dst_y, size->width, size->height) : QRect();
}

/// Keeps the lists true while Qt makes, hides and destroys the widget's window.
class Guard : public QObject {
public:
    explicit Guard(QWidget *widget)
        : QObject(widget)
        , m_widget(widget)
    {
        widget->installEventFilter(this);
        follow();
    }
    ~Guard() override { replace(0); }

    bool eventFilter(QObject *, QEvent *event) override
    {
        if (event->type() == QEvent::WinIdChange)
            follow();
        else if (event->type() == QEvent::Hide && m_window)
            leaveTrace(pixelsOf(m_window));
        return false;
    }

private:
    void follow() { replace(currentWindow(*m_widget)); }
    void replace(XWindow window)
    {
        const std::lock_guard lock(mutex);
        known.erase(m_window);
        m_window = window;
        if (window)
            known.insert(window);
    }
    static void leaveTrace(const QRect &pixels)
    {
        const Clock::time_point now = Clock::now();
        const std::lock_guard lock(mutex);
        std::erase_if(traces, [&](const Trace &trace) { return trace.until <= now; });
        traces.push_back({pixels, now + longestFade});
    }

    QWidget *m_widget;
    XWindow m_window = 0;
};

}

void NeverCapturedWindows::add(QWidget *widget)
{
    new Guard(widget);
}

bool NeverCapturedWindows::contains(const QWidget &widget)
{
    const std::lock_guard lock(mutex);
    return known.contains(currentWindow(widget));
}

std::set<XWindow> NeverCapturedWindows::windows()
{
    const std::lock_guard lock(mutex);
    return known;
}

NeverCapturedWindows::Vanishing NeverCapturedWindows::vanishing(const QRect &area)
{
    const std::lock_guard lock(mutex);
    Vanishing result{{}, Clock::now()};
    for (const Trace &trace : traces) {
        if (trace.until <= Clock::now() || !trace.pixels.intersects(area))
            continue;
        result.pixels += trace.pixels & area;
        result.until = std::max(result.until, trace.until);
    }
    return result;
}

}
