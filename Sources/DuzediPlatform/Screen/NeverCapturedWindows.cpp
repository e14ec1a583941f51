#include "Screen/NeverCapturedWindows.h"

#include "Screen/CoveredWindows.h"
#include "Screen/OutdatedPlaces.h"

#include <QEvent>
#include <QWidget>
#include <QWindow>

#include <mutex>

namespace duzedi {

namespace {

std::mutex mutex;
std::set<XWindow> known;

/// Qt makes some windows anew without telling their widget: tool tips, when they change the screen.
XWindow currentWindow(const QWidget &widget)
{
    const QWindow *window = widget.internalWinId() ? widget.windowHandle() : nullptr;
    return window && window->handle() ? static_cast<XWindow>(window->winId()) : 0;
}

/// Keeps the list true while Qt makes and destroys the widget's window.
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
            OutdatedPlaces::add(*m_widget);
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

    QWidget *m_widget;
    XWindow m_window = 0;
};

}

void NeverCapturedWindows::add(QWidget *widget)
{
    new Guard(widget);
    CoveredWindows::keepBelow(widget);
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

}
