#include "Screen/CoveredWindows.h"

#include "Appearance/CompositorWatch.h"
#include "Screen/WindowBacking.h"
#include "Windows/TopLevelWindows.h"

#include <QCoreApplication>
#include <QEvent>
#include <QPointer>
#include <QScreen>
#include <QTimer>
#include <QWidget>
#include <QWindow>
#include <qpa/qplatformwindow.h>

#include <algorithm>
#include <chrono>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

QRect pixelsOf(const QWidget &widget)
{
    const QWindow *window = widget.windowHandle();
    return window && window->handle() ? window->handle()->geometry() : QRect();
}

/// Knows what lies below our windows, also when other programs change that.
class Follower : public QObject {
public:
    static Follower &shared()
    {
        static QPointer<Follower> follower;
        if (!follower)
            follower = new Follower(qApp);
        return *follower;
    }

    void add(QWidget *widget)
    {
        if (std::find(m_widgets.begin(), m_widgets.end(), widget) != m_widgets.end())
            return;
        m_widgets.push_back(widget);
        widget->installEventFilter(this);
        connect(widget, &QObject::destroyed, this, [this, widget] { std::erase(m_widgets, widget); });
    }

    bool eventFilter(QObject *watched, QEvent *event) override
    {
        auto *widget = static_cast<QWidget *>(watched);
        if (event->type() == QEvent::Show && CoveredWindows::areKeptBelow(*widget)) // it isn't on the screen yet
            keepBelow({widget}, &topLevelFrames);
        if (event->type() == QEvent::Show || event->type() == QEvent::Hide)
            m_update.start(); // anew: what vanishes now must be gone before anything is released
        return false;
    }

private:
    explicit Follower(QObject *parent)
        : QObject(parent)
    {
        m_update.setInterval(1s);
        connect(&m_update, &QTimer::timeout, this, &Follower::update);
    }

    void update()
    {
        std::vector<QWidget *> shown;
        std::copy_if(m_widgets.begin(), m_widgets.end(), std::back_inserter(shown),
                     [](const QWidget *widget) { return widget->isVisible(); });
        if (!std::all_of(shown.begin(), shown.end(),
                         [](const QWidget *widget) { return CoveredWindows::areKeptBelow(*widget); }))
            return; // nothing changes below, and what is released now couldn't be had again
        keepBelow(shown, &topLevelWindows);
        if (!WindowBacking::release())
            m_update.stop();
    }

    void keepBelow(const std::vector<QWidget *> &widgets, std::vector<TopLevelWindow> (*list)(XConnection &)) const
    {
        XConnection *x = widgets.empty() ? nullptr : XConnection::ofThisThread();
        if (!x || isCompositingManagerRunning())
            return;
        QRegion covered;
        for (const QWidget *widget : widgets)
            covered += pixelsOf(*widget);
        const auto isOurs = [this](XWindow window) {
            return std::any_of(m_widgets.begin(), m_widgets.end(),
                               [window](const QWidget *widget) { return widget->internalWinId() == window; });
        };
        // Only what would be seen there: windows behind others cost as much.
        std::vector<XWindow> below;
        const std::vector<TopLevelWindow> windows = list(*x);
        for (auto window = windows.rbegin(); window != windows.rend() && !covered.isEmpty(); ++window) {
            if (isOurs(window->client) || !covered.intersects(window->pixels))
                continue;
            below.push_back(window->frame);
            if (window->depth != 32)
                covered -= shapeOf(*x, *window);
        }
        WindowBacking::keep(below);
    }

    QTimer m_update;
    std::vector<QWidget *> m_widgets;
};

}

void CoveredWindows::keepBelow(QWidget *widget)
{
    Follower::shared().add(widget);
}

bool CoveredWindows::areKeptBelow(const QWidget &widget)
{
    return !widget.geometry().contains(widget.screen()->geometry());
}

}
